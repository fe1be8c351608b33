import {Image, StyleSheet, View} from 'react-native'
import {useStore} from 'zustand'
import {SearchBox} from '../office/SearchBox'
import {TitleBar} from '../office/TitleBar'
import {useOnce} from '../tasks/useOnce'
import {colours} from '../ui/colours'
import {icons} from '../ui/icons'
import {useOverlays} from '../ui/overlays/overlays'
import {Pressable} from '../ui/Press'
import {officeDesign} from '../ui/scale'
import {ChosenBar} from './ChosenBar'
import type {Level} from './directory'
import type {Person} from './person'
import type {Picker} from './picker'
import {tooMany} from './settings'
import {FoundView, LevelView, PathBar, StartView} from './views'

type Props = {
  picker: Picker
  /** takes who was chosen; nobody where the user has left */
  answer: (people?: readonly Person[]) => void
  /** it leaves some of the page in sight, and a cross closes it in place of the arrow */
  low?: boolean
}

export const ground = colours.form
const top: Level = {companyId: '', departmentId: '', name: ''}

/** Where colleagues are chosen: by company and department, out of those one often deals with, or by a search. */
export function PeoplePicker({picker, answer, low}: Props) {
  const overlays = useOverlays()
  const {text, path} = useStore(picker.place)
  const go = (to: readonly Level[]) => picker.place.setState({path: to})
  const word = text.trim()
  const level = path.at(-1)

  const [confirm, busy] = useOnce(async () => {
    // The directory has told why it can't name somebody, and the choice stays.
    const people = await picker.people().catch(() => undefined)
    if (picker.isTooMany()) overlays.toast(tooMany)
    else if (people) answer(people)
  })
  const open = (below: Level) => go([...path, below])
  const leave = () => answer()

  return (
    <View style={styles.page}>
      <TitleBar
        title="选择人员"
        background={ground}
        back={low ? undefined : leave}
        tabBarExtraContent={
          low && (
            <Pressable accessibilityLabel="关闭" hitSlop={12} onPress={leave}>
              <Image source={icons.close} style={styles.cross} />
            </Pressable>
          )
        }
      />
      <SearchBox
        style={styles.search}
        text={text}
        change={typed => picker.place.setState({text: typed})}
        placeholder="姓名/手机号"
        maxLength={40}
      />
      <View style={styles.body}>
        <View style={styles.body} aria-hidden={word !== ''}>
          {path.length > 0 && <PathBar path={path} go={go} />}
          {level || picker.settings.start !== 'companies' ? (
            <LevelView key={level && level.companyId + level.departmentId} picker={picker} level={level ?? top} open={open} />
          ) : (
            <StartView picker={picker} open={open} />
          )}
        </View>
        {word !== '' && (
          <View style={styles.found}>
            <FoundView picker={picker} word={word} />
          </View>
        )}
      </View>
      <ChosenBar picker={picker} confirm={confirm} busy={busy} />
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  page: {flex: 1, backgroundColor: ground},
  cross: {width: scaleSize(40), height: scaleSize(40)},
  search: {marginVertical: scaleSize(20)},
  body: {flex: 1},
  found: {position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, backgroundColor: ground},
})
