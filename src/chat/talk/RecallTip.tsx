import {StyleSheet} from 'react-native'
import {useOnce} from '../../tasks/useOnce'
import {colours} from '../../ui/colours'
import {useWaiting} from '../../ui/overlays/waiting'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import type {ImMessageRecord} from '../records'
import {useRoom} from '../room'

type Props = {
  message: ImMessageRecord
  /** who wrote it, where the server leaves his name out */
  partner: string | undefined
  /** puts the recalled text where it can be changed */
  writeAnew: (text: string) => void
}

/** Stands in the place of a message that was taken back. An own text can be written anew. */
export function RecallTip({message, partner, writeAnew}: Props) {
  const {chat, look} = useRoom()
  const waitFor = useWaiting()
  const {flowId, fid, isText, fname} = message
  const name = fname || partner || ''

  const [edit, busy] = useOnce(async () => {
    const {userId} = chat.me
    const reply = await waitFor(chat.contentOf({mid: flowId}))
    if (chat.me.userId !== userId) return
    if (reply.done) writeAnew(reply.data)
    else chat.profile.toast(reply.message)
  })

  if (fid !== chat.me.userId) return <Text style={styles.tip}>{`"${name}"撤回了一条消息`}</Text>
  if (!isText) return <Text style={styles.tip}>你撤回了一条消息</Text>
  return (
    <Pressable accessibilityLabel="重新编辑" disabled={busy} onPress={edit}>
      <Text style={styles.tip}>
        你撤回了一条消息 <Text style={{color: look.accent}}>重新编辑</Text>
      </Text>
    </Pressable>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  tip: {
    paddingHorizontal: scaleSize(24),
    paddingVertical: scaleSize(10),
    textAlign: 'center',
    fontSize: scaleSize(14),
    color: colours.content,
  },
})
