import {StyleSheet} from 'react-native'
import {colours} from '../../ui/colours'
import {Text} from '../../ui/Text'
import {ImMessageType as Type, type ImMessageRecord} from '../records'
import {Tip} from './Tip'

type Props = {message: ImMessageRecord; reconnect: () => void; rate: () => void}

/** What a customer is told of his session: who serves, where he waits, that it ended, how he can rate it. */
export function ServiceNotice({message: {type, state, notice, queueLocation, fname}, reconnect, rate}: Props) {
  const queue = `排队中，您当前排在队伍第 ${queueLocation ?? ''} 位`
  switch (type) {
    case Type.PERSONNEL_RECEPTION:
      if (state)
        return (
          <Tip band>
            人工客服<Text style={styles.name}>{` ${fname ?? ''} `}</Text>为您服务
          </Tip>
        )
      return notice === 0 ? null : <Tip band>{queue}</Tip>
    case Type.QUEUE_NUMBER:
      return <Tip band>{queue}</Tip>
    case Type.END_SESSION:
      return (
        <Tip band link="重新连接" onPress={reconnect}>
          会话已结束，是否需要
        </Tip>
      )
    case Type.INVITE_APPRAISE:
      return (
        <Tip link="评价" onPress={rate}>
          客服邀请您为本次服务进行
        </Tip>
      )
    case Type.BEFOREINVITE_APPRAISE:
      return <Tip band>咨询后才能发起评价</Tip>
    case Type.INVITE_APPRAISESUCCESS:
      return <Tip band>评价成功，感谢您的支持~</Tip>
    default:
      return null
  }
}

const styles = StyleSheet.create({name: {fontWeight: 'bold', color: colours.title}})
