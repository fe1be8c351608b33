import {useDeferredValue, useEffect, useRef, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {useBack} from '../../hostpage/hooks'
import {SearchBox} from '../../office/SearchBox'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {List, type ListRef} from '../../ui/lists/List'
import {phoneDesign} from '../../ui/scale'
import {Text, textScale} from '../../ui/Text'
import type {Group, Member} from '../group'
import {GroupAvatarCache} from '../photographs'
import {GroupLetterIndexBar} from './GroupLetterIndexBar'
import {GroupMemberSortItem, memberHeight} from './GroupMemberSortItem'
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
  // The phone's key leads out of a search first: with the screen those who are ticked would go.
  useBack(way => {
    if (way === 'control' || word === '') return true
    setWord('')
    return false
  })
  const list = useRef<ListRef<MemberRow>>(null)
  // The screen comes first, and then who is in it.
  const shown = useDeferredValue(members, none)
  // All photographs are known before somebody scrolls to them.
  useEffect(() => GroupAvatarCache.ask(...members.map(({userId}) => userId)), [members])
  const {rows, letters} = memberRows(findMembers(shown, word), group)
  const ticked = chosen && new Set(chosen.map(({userId}) => userId))
  const goTo = (index: number) => list.current?.scrollToIndex({index, animated: false})

  return (
    <>
      <SearchBox text={word} change={setWord} placeholder="搜索" style={styles.search} />
      <View style={styles.list}>
        <List
          ref={list}
          rows={rows}
          answers={word}
          keyOf={row => ('letter' in row ? row.letter : row.member.userId)}
          heightOf={row => ('letter' in row ? letterHeight : memberHeight)}
          draw={row =>
            'letter' in row ? (
              <Text style={styles.letter}>{row.letter}</Text>
            ) : (
              <GroupMemberSortItem
                member={row.member}
                label={row.label}
                ticked={ticked?.has(row.member.userId)}
                onPress={() => onPress(row.member)}
              />
            )
          }
          ListEmptyComponent={members.length === 0 || word ? <Blank small text="暂无数据" /> : undefined}
        />
        <GroupLetterIndexBar letters={letters} goTo={goTo} />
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
