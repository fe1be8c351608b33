import {useEffect, useState} from 'react'
import {Keyboard} from 'react-native'
import {onKeyboard} from '../../device/host'
import {commentInList} from '../posts'
import {ownerNow} from '../session'
import {CircleCommentInput} from './CircleCommentInput'
import {FeedPage} from './FeedPage'

/** The feed's older form: comments are written in a bar on the page, and posts deleted elsewhere stay. */
export function CircleLegacyHome() {
  const [commenting, setCommenting] = useState<number>()

  useEffect(() => onKeyboard(({height}) => height === 0 && setCommenting(undefined)), [])

  function send(text: string): void {
    Keyboard.dismiss()
    setCommenting(undefined)
    if (commenting !== undefined) void commentInList(commenting, text, `${ownerNow()} ${commenting} ${text}`)
  }

  return (
    <FeedPage settings={{prunes: false, failureText: '网络错误'}} onComment={setCommenting} writing={commenting !== undefined}>
      {commenting !== undefined && <CircleCommentInput send={send} close={() => setCommenting(undefined)} />}
    </FeedPage>
  )
}
