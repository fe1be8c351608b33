import {NavBar, type NavBarProps} from '../../ui/NavBar'
import {GroupImages} from '../assets/images'

/** The title bar of these screens. */
export function GroupNavBar(bar: NavBarProps) {
  const showRight = Boolean(bar.rightText || bar.rightButton || bar.rightImgUrl)
  return <NavBar leftImgUrl={GroupImages.ChatRoom.back} showRight={showRight} {...bar} />
}
