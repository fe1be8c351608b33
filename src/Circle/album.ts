import {askUser} from '../hostpage/ask'
import {openOnHost} from '../hostpage/openOnHost'
import {isDrawable} from '../text/fileKinds'
import {numberOf, recordOf, recordsOf, textOf} from '../text/json'
import {suffixOf} from '../text/names'
import type {Picture, VideoParam} from './records'

/** Whether a picked picture can be shown to others. One without an ending is drawn by what it holds. */
export const canBeShown = ({url}: Picture): boolean => suffixOf(url) === '' || isDrawable(suffixOf(url))

/** What the user picked in the host's album. */
export type Album = {pictures: Picture[]} | {video: VideoParam}

const PICTURES = 1
// What a video counts as whose size or length the phone doesn't tell.
const usualSize = 1_450_000
const usualDuration = 14_000

function albumOf({type, paths}: Record<string, unknown>): Album {
  const files = recordsOf(paths)
  if (type === PICTURES) {
    return {pictures: files.map(({url, width, height}) => ({width, height, url: textOf(url)}) as Picture)}
  }
  const video = files[0] ?? {}
  return {
    video: {
      width: numberOf(video.width),
      height: numberOf(video.height),
      url: textOf(video.url),
      headImage: textOf(video.headImage),
      orientation: numberOf(video.orientation),
      size: numberOf(video.size) || usualSize,
      duration: numberOf(video.duration) || usualDuration,
      progress: 100,
    },
  }
}

/** Opens the host's album. Nothing comes where the user picks nothing. */
async function pick(method: string, ...args: unknown[]): Promise<Album | undefined> {
  const answer = recordOf(await askUser('CircleEventAlbum', () => openOnHost('CircleModule', method, ...args)))
  return recordsOf(answer.paths).length > 0 ? albumOf(answer) : undefined
}

export const pickPictures = (most: number): Promise<Album | undefined> => pick('pictureSelector', most)
export const pickVideo = (): Promise<Album | undefined> => pick('videoSelector')
