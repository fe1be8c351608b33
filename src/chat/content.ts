import {isRecord, parseJson, textOf, wordOf} from '../text/json'

/** What a message holds. One that can't be read is a text: some phones write line breaks as they are. */
export function contentOf({body}: {body?: unknown}): Record<string, unknown> {
  if (isRecord(body)) return body
  const text = textOf(body)
  const content = parseJson(text) ?? parseJson(text.replaceAll('\n', '\\n'))
  return isRecord(content) ? content : {content: text}
}

/** Other phones write line breaks as a mark. */
export const withLines = (text: string): string => text.replaceAll('[客服chat]', '\n')

/** The words of a message. They may have come as a number. */
export const wordsOf = (message: {body?: unknown}): string => withLines(wordOf(contentOf(message).content))

/** No picture stands larger in a talk, whatever size its sender names. */
export const pictureBox = {width: 168, height: 168}
