import {colours, faded} from '../../ui/colours'
import {ChatImages} from '../images'

const {zpUserAvatar} = ChatImages.AvatarImage

/** Recruiters and candidates see the same colours. */
export const recruitingLook = {
  accent: colours.recruiting,
  own: faded(colours.done, 0.14),
  ownFace: zpUserAvatar,
  otherFace: zpUserAvatar,
  lost: '(连接失败)',
}
