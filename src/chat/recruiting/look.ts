import {ChatImages} from '../images'

const {zpUserAvatar} = ChatImages.AvatarImage

/** Recruiters and candidates see the same colours. */
export const recruitingLook = {
  accent: '#2EC7B8',
  own: 'rgba(21,219,195,0.14)',
  ownFace: zpUserAvatar,
  otherFace: zpUserAvatar,
  lost: '(连接失败)',
}
