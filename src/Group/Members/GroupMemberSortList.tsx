import {useDeferredValue, useRef, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {SearchBox} from '../../office/SearchBox'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {FlashList, type FlashListRef} from '../../ui/lists/FlashList'
import {phoneDesign} from '../../ui/scale'
import {Text, textScale} from '../../ui/Text'
import type {Group, Member} from '../group'
import {GroupLetterIndexBar} from './GroupLetterIndexBar'
import {GroupMemberSortItem} from './GroupMemberSortItem'
import {findMembers, memberRows, type MemberRow} from './members'

type Props = {
  members: readonly Member[]
  /** its owner and administrators stand before all others */
  group?: Group
  /** who is ticked; without it nobody can be */
  chosen?: readonly Member[]
  onPress: (member: Member) => void
}

const none: readonly Member[] = []

/** Members by the letters of their names, to be searched, looked at or chosen. */
export function GroupMemberSortList({members, group, chosen, onPress}: Props) {
  const [word, setWord] = useState('')
  const list = useRef<FlashListRef<MemberRow>>(null)
  // The screen comes first, and then who is in it.
  const shown = useDeferredValue(members, none)
  const {rows, letters} = memberRows(findMembers(shown, word), group)
  const ticked = chosen && new Set(chosen.map(({userId}) => userId))
  // All rows of a kind are as high as those measured, so the place is known. `scrollToIndex` would draw the way to it too.
  const goTo = (index: number) => list.current?.scrollToOffset({offset: list.current.getLayout(index)?.y ?? 0, animated: false})

  return (
    <>
      <SearchBox text={word} change={setWord} placeholder="搜索" style={styles.search} />
      <View style={styles.list}>
        <FlashList
          ref={list}
          data={rows}
          extraData={ticked}
          // Few rows beyond the screen, so that a jump to a letter is quick.
          drawDistance={60}
          keyExtractor={row => ('letter' in row ? row.letter : row.member.userId)}
          getItemType={row => ('letter' in row ? 'letter' : 'member')}
          renderItem={({item}) =>
            'letter' in item ? (
              <Text style={styles.letter}>{item.letter}</Text>
            ) : (
              <GroupMemberSortItem
                member={item.member}
                label={item.label}
                ticked={ticked?.has(item.member.userId)}
                onPress={() => onPress(item.member)}
              />
            )
          }
          ListEmptyComponent={members.length === 0 || word ? <Blank text="暂无数据" /> : null}
          maintainVisibleContentPosition={{disabled: true}}
          keyboardShouldPersistTaps="handled"
          showsVerticalScrollIndicator={false}
        />
        <GroupLetterIndexBar letters={letters} onSectionselect={goTo} />
      </View>
    </>
  )
}

const {scaleSize} = phoneDesign
const letterHeight = 27 * textScale()

const styles = StyleSheet.create({
  search: {marginHorizontal: scaleSize(12), marginVertical: scaleSize(8)},
  list: {flex: 1},
  letter: {height: letterHeight, lineHeight: 27, paddingLeft: scaleSize(16), fontSize: scaleSize(12), color: colours.content},
})
