import {openOnHost} from '../../hostpage/openOnHost'
import {inSquare} from '../../ui/pictures/storedPicture'
import {MediaList} from './MediaList'
import type {Message} from './messages'

const showPictures = (message: Message, all: readonly Message[]): void =>
  openOnHost(
    'ToastExample',
    'prevBigImg',
    all.map(({file}) => ({originUrl: file.url})),
    all.indexOf(message),
  )

export const GroupSerachImg = () => (
  <MediaList title="照片" kind="pictures" thumbnail={url => inSquare(url, 150)} open={showPictures} />
)
