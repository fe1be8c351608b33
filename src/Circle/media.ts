import {isDrawable} from '../text/fileKinds'
import {numberOf, parseJson, recordsOf, textOf} from '../text/json'
import {extensionOf} from '../text/names'
import {CircleUtils} from './CircleUtils'
import type {Picture, Talk, VideoParam} from './records'

/**
 * What a post shows beside its text: its pictures, else its video. A post whose media are missing or unreadable
 * has none.
 */
export function mediaOf(fileList: Talk['fileList']): {pictures: Picture[]; video?: VideoParam} {
  const pictures: Picture[] = []
  let video: VideoParam | undefined
  for (const file of recordsOf(parseJson(fileList))) {
    const url = textOf(file.url)
    const size = {width: numberOf(file.width), height: numberOf(file.height)}
    const duration = numberOf(file.duration)
    const ending = extensionOf(url)
    // What had no ending on the phone has none in the storage. Only videos tell how long they last.
    if (ending ? isDrawable(ending) : url && !duration) pictures.push({url, ...size})
    else if (duration || CircleUtils.onGetFileType(url) === 'mp4') {
      video = {
        url,
        ...size,
        size: numberOf(file.size),
        progress: numberOf(file.progress),
        duration,
        orientation: numberOf(file.orientation),
        headImage: textOf(file.headImage),
      }
    }
  }
  return pictures.length > 0 ? {pictures} : {pictures, video}
}
