import {useEffect, useRef, useState} from 'react'
import {Keyboard} from 'react-native'
import {onKeyboard} from '../../device/host'
import {useLogin} from '../../hostpage/hooks'
import type {ListRef} from '../../ui/lists/List'
import {commentInList} from '../posts'
import {ownerNow} from '../session'
import {CircleCommentInput} from './CircleCommentInput'
import {createFeed} from './feed'
import {FeedPage} from './FeedPage'

/** The feed's older form: comments are written in a bar on the page, and posts deleted elsewhere stay. */
export function CircleLegacyHome() {
  const [feed] = useState(() => createFeed({prunes: false, failureText: '网络错误'}))
  const list = useRef<ListRef<number>>(null)
  const [commenting, setCommenting] = useState<number>()

  useEffect(() => feed.stop, [feed])
  useLogin(() => {
    feed.open()
    list.current?.scrollToOffset({offset: 0, animated: false})
  })
  useEffect(() => onKeyboard(({height}) => height === 0 && setCommenting(undefined)), [])

  function send(text: string): void {
    Keyboard.dismiss()
    setCommenting(undefined)
    if (commenting !== undefined) void commentInList(commenting, text, `${ownerNow()} ${commenting} ${text}`)
  }

  return (
    <FeedPage feed={feed} list={list} onComment={setCommenting} writing={commenting !== undefined}>
      {commenting !== undefined && <CircleCommentInput send={send} close={() => setCommenting(undefined)} />}
    </FeedPage>
  )
}
