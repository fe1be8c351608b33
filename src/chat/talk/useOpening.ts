import {useViewer} from '../../files/viewer'
import {isWebPage} from '../../text/addresses'
import {textOf, wordOf} from '../../text/json'
import {fileNameIn} from '../../text/names'
import {colours} from '../../ui/colours'
import {contentOf} from '../content'
import {ImMessageType as Type, type ImMessageRecord, type ImSessionRecord} from '../records'
import {useRoom} from '../room'
import {picturesOf} from './pictures'
import {usePlayer} from './VideoPlayer'

/** What a tap on a message opens: the dialog's pictures, a film or a file. Words open nothing. */
export function useOpening(dialog: ImSessionRecord, message: ImMessageRecord): (() => void) | undefined {
  const {chat, look} = useRoom()
  const showPictures = useViewer({ground: colours.black, saves: false})
  const play = usePlayer()

  function showAll(): void {
    const {picturesFromOldest, keyOfDialog} = chat.profile
    const messages = chat.store.getState().messages[keyOfDialog(dialog)] ?? []
    const {pictures, index} = picturesOf(picturesFromOldest ? [...messages].reverse() : messages, message.flowId)
    showPictures(
      pictures.map(({url}) => url),
      index,
    )
  }

  const opened = (open: (address: string, content: Record<string, unknown>) => void) => () => {
    const content = contentOf(message)
    const address = textOf(content.url)
    // What the user sends lies on this phone until the server's copy of the message has come.
    if (isWebPage(address) || (address && message.sending)) open(address, content)
    else chat.profile.toast('文件打开错误')
  }

  switch (message.type) {
    case Type.PICTURE_MESSAGE:
      return showAll
    case Type.VIDEO_MESSAGE:
      return chat.profile.playsFilms ? opened(play) : undefined
    case Type.DOCUMENT_MESSAGE:
      return opened((address, {name, type}) => look.showFile(fileNameIn(textOf(name)), address, wordOf(type)))
    default:
      return undefined
  }
}
