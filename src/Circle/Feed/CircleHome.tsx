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

  const {id: page, close} = usePage()
  const isLost = CircleSession.useSession(now => now.isLost)

  useEffect(() => feed.stop, [feed])
  // The host closes what lies on top, which may be another page by now.
  useEffect(() => (isLost ? whenInFront(page, close) : undefined), [isLost, page, close])
  useLogin(() => {
    feed.open()
    list.current?.scrollToOffset({offset: 0, animated: false})
  })

  return <FeedPage feed={feed} list={list} opensPeople onComment={id => openCommentDrawer(id, text => commentInList(id, text))} />
}
