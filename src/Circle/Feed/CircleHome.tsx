import {useEffect, useRef, useState} from 'react'
import {useLogin, usePage} from '../../hostpage/hooks'
import type {ListRef} from '../../ui/lists/List'
import {whenInFront} from '../../ui/overlays/pages'
import {useCommentDrawer} from '../Components/CircleCommentDrawer'
import {commentInList} from '../posts'
import {CircleSession} from '../session'
import {createFeed} from './feed'
import {FeedPage} from './FeedPage'

/** The company's feed. */
export function CircleHome() {
  const [feed] = useState(() => createFeed())
  const list = useRef<ListRef<number>>(null)
  const openCommentDrawer = useCommentDrawer()

  useEffect(() => feed.stop, [feed])
  const login = useLogin(() => {
    feed.open()
    list.current?.scrollToOffset({offset: 0, animated: false})
  })

  const {id: page, close} = usePage()
  // A page that still waits for its launch gets a new login.
  const isLost = CircleSession.useSession(now => now.isLost) && login === 'in'
  // The host closes what lies on top, which may be another page by now.
  useEffect(() => (isLost ? whenInFront(page, close) : undefined), [isLost, page, close])

  return (
    <FeedPage
      feed={feed}
      list={list}
      opensPeople
      onComment={id => openCommentDrawer(id, (text, written) => commentInList(id, text, written))}
    />
  )
}
