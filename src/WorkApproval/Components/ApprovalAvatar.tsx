import {useEffect} from 'react'
import {Image, StyleSheet} from 'react-native'
import {storageHost} from '../../../deployment'
import {colours} from '../../ui/colours'
import {NameSquare} from '../../ui/NameSquare'
import {officeDesign} from '../../ui/scale'
import {ApprovalPeople} from '../people'
import {ApprovalSessionStore} from '../session'

const small = '?x-oss-process=image/resize,w_100,limit_0'

/** An applicant's photograph, or the end of their name where there is none. */
export function ApprovalAvatar({sysUserId, userName}: {sysUserId: string; userName: string}) {
  const me = ApprovalSessionStore.useSession(now => now.userInfo)
  const known = ApprovalPeople.usePerson(sysUserId)?.avatar
  const isMe = me.userId === sysUserId
  useEffect(() => {
    if (!isMe) ApprovalPeople.ask(sysUserId)
  }, [sysUserId, isMe])

  const photo = isMe ? me.avatar : known
  if (!photo) {
    return <NameSquare name={userName} size={size} radius={radius} fontSize={scaleSize(26)} colour={colours.main} />
  }
  return <Image source={{uri: photo.includes(storageHost) ? photo + small : photo}} style={styles.photo} />
}

const {scaleSize} = officeDesign
const size = scaleSize(72)
const radius = scaleSize(12)

const styles = StyleSheet.create({photo: {width: size, height: size, borderRadius: radius}})
