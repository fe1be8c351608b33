import {useEffect, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {GroupNavBar} from '../Components/GroupNavBar'
import {useGroupParams} from '../navigation'
import {useGroupPage} from '../page'
import {MessageSerach} from './MessageSerach'
import {createSearch} from './search'

/** What one member has said. */
export function GroupSerachMembersResult() {
  const page = useGroupPage()
  const {userId, userName} = useGroupParams<'GroupSerachMembersResult'>()
  const [search] = useState(() => createSearch(page, 'person', userId))
  useEffect(() => void search.pager.first(), [search])

  return (
    <View style={styles.screen}>
      <GroupNavBar title="搜索结果" />
      <MessageSerach search={search} keyword={userName} />
    </View>
  )
}

const styles = StyleSheet.create({screen: {flex: 1, backgroundColor: colours.screen}})
