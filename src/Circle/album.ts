import {call} from '../device/host'
import {useHostAnswer} from '../device/newest'
import {isDrawable} from '../text/fileKinds'
import {numberOf, recordsOf, textOf} from '../text/json'
import {suffixOf} from '../text/names'
import type {Picture, VideoParam} from './records'

/** Whether a picked picture can be shown to others. One without an ending is drawn by what it holds. */
export const canBeShown = ({url}: Picture): boolean => suffixOf(url) === '' || isDrawable(suffixOf(url))

/** What the user picked in the host's album. */
export type Album = {pictures: Picture[]} | {video: VideoParam}

type Answer = {type?: number; paths?: unknown}

const PICTURES = 1
// What a video counts as whose size or length the phone doesn't tell.
const usualSize = 1_450_000
const usualDuration = 14_000

export function albumOf({type, paths}: Answer): Album {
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

/** The host's album: `pickPictures(3)` opens it for at most three, and the caller gets what the user picks. */
export function useAlbum(take: (album: Album) => void) {
  const asks = useHostAnswer<Answer | undefined>('CircleEventAlbum', answer => {
    if (recordsOf(answer?.paths).length > 0) take(albumOf(answer!))
  })
  const open = (method: string, ...args: unknown[]) => {
    asks()
    call('CircleModule', method, ...args)
  }
  return {
    pickPictures: (most: number): void => open('pictureSelector', most),
    pickVideo: (): void => open('videoSelector'),
  }
}
