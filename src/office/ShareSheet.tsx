import {useState} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {useOnce} from '../tasks/useOnce'
import {icons} from '../ui/icons'
import {useDrawer} from '../ui/overlays/drawers'
import {useOverlays} from '../ui/overlays/overlays'
import {Avatar} from '../ui/pictures/Avatar'
import {Pressable} from '../ui/Press'
import {Remove} from '../ui/Remove'
import {officeDesign} from '../ui/scale'
import {Sheet} from './Sheet'
import {TextBox} from './TextBox'

type Somebody = {userId: string; name: string; avatar: string}

type Ask<Person> = {
  /** the user's id, since nobody shares with themselves */
  me: string
  /** lets the user choose anew; nobody where the choice was left as it is */
  pick: (given: readonly Person[]) => Promise<readonly Person[] | undefined>
  /** shares it and tells whether that was done; if not, people and text stay in the sheet */
  send: (people: readonly Person[], message: string) => Promise<boolean>
}

/** `await share({me, pick, send})`: with whom something is shared, and a few words about it. */
export function useShareSheet<Person extends Somebody>(): (ask: Ask<Person>) => Promise<void> {
  return useDrawer<void, [Ask<Person>]>((answer, ask) => <ShareSheet {...ask} close={() => answer()} />)
}

const most = 200

function ShareSheet<Person extends Somebody>({me, pick, send, close}: Ask<Person> & {close: () => void}) {
  const {toast} = useOverlays()
  const [people, setPeople] = useState<readonly Person[]>([])
  const [message, setMessage] = useState('')

  const [choose] = useOnce(async () => setPeople((await pick(people)) ?? people))
  const [submit, busy] = useOnce(async () => {
    if (people.length === 0) toast('请选择分享人')
    else if (people.some(({userId}) => userId === me)) toast('不能分享给自己，请重新分享')
    else if (await send(people, message)) close()
  })

  return (
    <Sheet title="分享到" onClose={close} confirm={{text: '发送', busy, onPress: submit}}>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        style={styles.strip}
        contentContainerStyle={styles.people}>
        <Pressable accessibilityLabel="选择分享人" onPress={choose}>
          <Image source={icons.addPerson} style={styles.add} />
        </Pressable>
        {people.map(person => (
          <View key={person.userId} accessibilityLabel={person.name}>
            <Avatar name={person.name} photo={person.avatar} size={size} />
            <Remove
              name={person.name}
              corner={styles.remove}
              onPress={() => setPeople(people.filter(other => other !== person))}
            />
          </View>
        ))}
      </ScrollView>
      <TextBox text={message} change={setMessage} most={most} placeholder="请输入分享内容" />
    </Sheet>
  )
}

const {scaleSize} = officeDesign
const size = scaleSize(88)

const styles = StyleSheet.create({
  strip: {flexGrow: 0, marginTop: scaleSize(8)},
  people: {gap: scaleSize(28), paddingTop: scaleSize(20), paddingRight: scaleSize(16)},
  add: {width: size, height: size},
  remove: {position: 'absolute', top: -scaleSize(14), right: -scaleSize(14)},
})
