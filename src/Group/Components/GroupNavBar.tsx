import {useBack} from '../../hostpage/hooks'
import {NavBar, type NavBarProps} from '../../ui/NavBar'
import {GroupImages} from '../assets/images'

/** The title bar of these screens, which leads back. A group's name gets the room that no words beside it need. */
export function GroupNavBar(bar: Omit<NavBarProps, 'goBack'>) {
  const showRight = Boolean(bar.rightText || bar.rightButton || bar.rightImgUrl)
  const hasWords = Boolean(bar.leftDescribe || bar.rightText || bar.rightButton)
  return (
    <NavBar side={hasWords ? 88 : 36} leftImgUrl={GroupImages.ChatRoom.back} showRight={showRight} {...bar} goBack={useBack()} />
  )
}
