import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {Keyboard} from 'react-native'
import {on, onKeyboard} from '../../device/host'
import type {PagedListRef} from '../../ui/PagedList'
import {commentInList} from '../posts'
import type {HomeInitParams} from '../records'
import {circleClear} from '../redDot'
import {CircleCommentInput} from './CircleCommentInput'
import {createFeed} from './feed'
import {FeedPage} from './FeedPage'

/** The feed's older form: comments are written in a bar on the page, and posts deleted elsewhere stay. */
export function CircleLegacyHome() {
  const [feed] = useState(() => createFeed({knowsCompanies: false, prunes: false, failureText: '网络错误'}))
  const list = useRef<PagedListRef<number>>(null)
  const [commenting, setCommenting] = useState<number>()

  useEffect(() => {
    feed.start()
    return feed.stop
  }, [feed])
  useEffect(() => on('CircleClear', circleClear), [])
  const open = useEffectEvent((launch: HomeInitParams) => {
    feed.open(launch)
    list.current?.scrollToOffset({offset: 0, animated: false})
  })
  useEffect(() => on('CircleInitParams', (launch: HomeInitParams) => open(launch)), [])
  useEffect(() => onKeyboard(({height}) => height === 0 && setCommenting(undefined)), [])

  function send(text: string): void {
    Keyboard.dismiss()
    setCommenting(undefined)
    if (commenting !== undefined) void commentInList(commenting, text)
  }

  return (
    <FeedPage feed={feed} list={list} onComment={setCommenting} writing={commenting !== undefined}>
      {commenting !== undefined && (
        <CircleCommentInput
          editable
          onWriteComment={editable => !editable && setCommenting(undefined)}
          onEndEditing={send}
        />
      )}
    </FeedPage>
  )
}
