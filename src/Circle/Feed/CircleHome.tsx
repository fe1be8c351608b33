import {useEffect} from 'react'
import {useLogin, usePage} from '../../hostpage/hooks'
import {whenInFront} from '../../ui/overlays/pages'
import {useCommentDrawer} from '../Components/CircleCommentDrawer'
import {commentInList} from '../posts'
import {CircleSession} from '../session'
import {FeedPage} from './FeedPage'

/** The company's feed. */
export function CircleHome() {
  const openCommentDrawer = useCommentDrawer()
  const login = useLogin()
  const {id: page, close} = usePage()
  // A page that still waits for its launch gets a new login.
  const isLost = CircleSession.useSession(now => now.isLost) && login === 'in'
  // The host closes what lies on top, which may be another page by now.
  useEffect(() => (isLost ? whenInFront(page, close) : undefined), [isLost, page, close])

  return <FeedPage opensPeople onComment={id => openCommentDrawer(id, (text, written) => commentInList(id, text, written))} />
}
