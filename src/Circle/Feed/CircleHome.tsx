import {useEffect, useRef, useState} from 'react'
import {useLogin} from '../../hostpage/hooks'
import type {ListRef} from '../../ui/lists/List'
import {useCommentDrawer} from '../Components/CircleCommentDrawer'
import {commentInList} from '../posts'
import {createFeed} from './feed'
import {FeedPage} from './FeedPage'

/** The company's feed. */
export function CircleHome() {
  const [feed] = useState(() => createFeed())
  const list = useRef<ListRef<number>>(null)
  const openCommentDrawer = useCommentDrawer()

  useEffect(() => feed.stop, [feed])
  useLogin(() => {
    feed.open()
    list.current?.scrollToOffset({offset: 0, animated: false})
  })

  return <FeedPage feed={feed} list={list} opensPeople onComment={id => openCommentDrawer(id, text => commentInList(id, text))} />
}
