import {NavBar, type NavBarProps} from '../../ui/NavBar'
import {CircleImages} from '../Assets/images'

export function CircleNavBar(bar: NavBarProps) {
  return <NavBar leftImgUrl={CircleImages.back} rightImgUrl={CircleImages.threePoint} {...bar} />
}
