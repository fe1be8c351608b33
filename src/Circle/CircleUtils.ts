import {openDocument} from '../device/documents'
import {call, statusBarHeight} from '../device/host'
import {documentTypes, iconKinds, kindByEnding, type FileKinds} from '../text/fileKinds'
import {isNetworkAddress} from '../text/names'
import {fitInto, sizeInUnit} from '../text/sizes'
import {chinaTime, relativeTime} from '../text/times'
import {phoneDesign} from '../ui/scale'

const viewerKinds = [
  ['docx', 'docx'],
  ['doc', 'doc'],
  ['excel', 'xlsx xls'],
  ['pptx', 'pptx'],
  ['ppt', 'ppt'],
  ['pdf', 'pdf'],
  ['txt', 'rtf txt'],
  ['mp4', 'AVI mov MOV rmvb rm mkv FLV mp4 3GP MP4'],
  ['jpg', 'jpg jpeg JPEG png PNG'],
] as const satisfies FileKinds<string>

type ViewerKind = (typeof viewerKinds)[number][0]

const mimeTypes: Record<ViewerKind, string> = {
  ...documentTypes,
  excel: documentTypes.xls,
  mp4: 'video/*',
  jpg: 'image/*',
}

let lastLetThrough = 0

export const CircleUtils = {
  ...phoneDesign,

  /** The kind of a file for its icon. */
  onGetType: (name: string) => kindByEnding(name, iconKinds, 'unknownFile'),

  /** The kind of a file for the document viewer; empty where it can't be shown. */
  onGetFileType: (name: string) => kindByEnding(name, viewerKinds, ''),

  async prevFile(address: string | undefined, name?: string): Promise<void> {
    if (!address) return CircleUtils.showToast('文件打开错误')
    const kind = CircleUtils.onGetFileType(name ?? address)
    if (!kind) return CircleUtils.showToast('暂不支持该类型文件预览')
    const url = isNetworkAddress(address) ? address : `file://${address}`
    await openDocument({url, fileName: name ?? '', type: mimeTypes[kind]}).catch(() => CircleUtils.showToast('文件打开错误'))
  },

  imageAutoSize: (maxWidth: number, maxHeight: number, width: number, height: number) =>
    fitInto({width: maxWidth, height: maxHeight}, {width, height}),

  wechtFileSize: sizeInUnit,
  transformTime: relativeTime,
  stampToTime: (ms: number = Date.now()): string => chinaTime(ms),
  countHeight: statusBarHeight,

  /** Puts an item into a list, or takes it out where it is there already. Records are known by their id. */
  selectMore<Item extends string | number | {id: unknown}>(list: Item[], item: Item): Item[] {
    const key = (one: Item) => (typeof one === 'object' ? one.id : one)
    const others = list.filter(one => key(one) !== key(item))
    return others.length < list.length ? others : [...list, item]
  },

  showToast: (text: string): void => call('CircleModule', 'show', text),

  /** Shows pictures full screen in the host's viewer. */
  prevImage: (pictures: {url: string}[], index: number): void =>
    call(
      'CircleModule',
      'prevBigImg',
      pictures.map(({url}) => ({originUrl: url})),
      index,
    ),

  /**
   * One gate for all loads at a list's end and all likes: of two asks within the gap only the first is let
   * through. A failed action doesn't count.
   */
  async stopMove(action: () => unknown, gap = 1000, refused?: () => void): Promise<void> {
    const now = Date.now()
    if (Math.abs(now - lastLetThrough) <= gap) return refused?.()
    const before = lastLetThrough
    lastLetThrough = now
    try {
      await action()
    } catch (error) {
      if (lastLetThrough === now) lastLetThrough = before
      throw error
    }
  },
}
