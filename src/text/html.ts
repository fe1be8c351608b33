const references: Record<string, string> = {amp: '&', lt: '<', gt: '>', quot: '"', apos: "'", nbsp: ' '}

/** A text as HTML, fit for an attribute in double quotes too. */
export const toHtml = (text: string): string =>
  text.replace(/[&<>"]/g, sign => `&${Object.keys(references).find(name => references[name] === sign)};`)

function signOf(whole: string, name: string): string {
  const code = name.startsWith('#x') ? parseInt(name.slice(2), 16) : Number(name.slice(1))
  if (!name.startsWith('#')) return references[name] ?? whole
  return code <= 0x10ffff ? String.fromCodePoint(code) : whole
}

const plain = (html: string): string => html.replace(/&(#?\w+);/g, signOf)

/** What HTML says in plain lines. */
const wordsIn = (html: string): string =>
  plain(html.replace(/<br\b[^<>]*>|<\/(?:p|div|li|h\d)>/gi, '\n').replace(/<[^<>]*>/g, '')).trim()

// Nothing can be read in two ways here: over a text that somebody has made for that, a phone would stand still for minutes.
const links = /<a(\s[^<>]*)>([^<]*(?:<(?!\/?a\b)[^<]*)*)<\/a>/gi
const target = /\shref\s*=\s*(?:"([^"]*)"|'([^']*)')/i

/** Where the links of an HTML text lead, and what they say. */
export const linksIn = (html: string): {address: string; text: string}[] =>
  [...html.matchAll(links)].flatMap(([, attributes = '', words = '']) => {
    const found = target.exec(attributes)
    return found ? [{address: plain(found[1] ?? found[2] ?? ''), text: wordsIn(words)}] : []
  })
