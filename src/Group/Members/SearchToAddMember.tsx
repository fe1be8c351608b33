import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {useBack} from '../../hostpage/hooks'
import type {Person} from '../../people/person'
import {FoundView, Foot} from '../../people/views'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {SearchHead} from '../Components/SearchHead'
import type {Group} from '../group'
import {useGroupNavigation, useGroupParams} from '../navigation'
import {useGroup, useGroupPage, type GroupPage} from '../page'
import {useSubmit} from './AddGroupMembers'
import {GroupAddMemberConfirmBar} from './GroupAddMemberConfirmBar'
import {pickNewMembers} from './joining'

const placeOf = ({department, position}: Person): string => `${department || '暂无部门'}(${position || '暂无职位信息'})`

/** Finds colleagues who are to join. It goes on with the choice of the screen below. */
export function SearchToAddMember() {
  const page = useGroupPage()
  const group = useGroup(page)
  return group ? <Search page={page} group={group} /> : null
}

function Search({page, group}: {page: GroupPage; group: Group}) {
  const {nobodyFound} = page.settings
  const navigation = useGroupNavigation()
  const back = useBack()
  // Whoever has added people here needs the screen below no more.
  const submit = useSubmit(page, group, () => navigation.isFocused() && navigation.pop(2))
  const opened = useGroupParams<'SearchToAddMember'>()
  const [picker] = useState(() => opened?.picker ?? pickNewMembers(page, group))
  const [text, setText] = useState<string>()

  return (
    <AboveKeyboard style={styles.screen}>
      <SearchHead text={text ?? ''} change={setText} goBack={back} />
      <View style={styles.found}>
        {text === undefined ? (
          <Foot of={[]} nothing={nobodyFound} />
        ) : (
          <FoundView picker={picker} word={text.trim()} about={placeOf} nothing={nobodyFound} />
        )}
      </View>
      <GroupAddMemberConfirmBar picker={picker} confirm={() => submit(picker)} />
    </AboveKeyboard>
  )
}

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.screen},
  found: {flex: 1},
})
