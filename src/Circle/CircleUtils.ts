import {openDocument} from '../device/documents'
import {localAddress} from '../device/files'
import {showToast} from '../device/showToast'
import {openOnHost} from '../hostpage/openOnHost'
import {kindByEnding, viewerTypes, type FileKinds} from '../text/fileKinds'
import {isNetworkAddress} from '../text/names'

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

const mimeTypes: Record<ViewerKind, string> = {...viewerTypes, excel: viewerTypes.xls}

/** What the phone shows for the circle. */
export const CircleUtils = {
  /** The kind of a file for the document viewer; empty where it can't be shown. */
  onGetFileType: (name: string) => kindByEnding(name, viewerKinds, ''),

  async prevFile(address: string | undefined, name?: string): Promise<void> {
    if (!address) return CircleUtils.showToast('文件打开错误')
    const kind = CircleUtils.onGetFileType(name ?? address)
    if (!kind) return CircleUtils.showToast('暂不支持该类型文件预览')
    const url = isNetworkAddress(address) ? address : localAddress(address)
    await openDocument({url, fileName: name ?? '', type: mimeTypes[kind]}).catch(() => CircleUtils.showToast('文件打开错误'))
  },

  showToast: (text: string): void => showToast(text, 'CircleModule'),

  /** Shows pictures full screen in the host's viewer. */
  prevImage: (pictures: {url: string}[], index: number): void =>
    openOnHost(
      'CircleModule',
      'prevBigImg',
      pictures.map(({url}) => ({originUrl: url})),
      index,
    ),
}
