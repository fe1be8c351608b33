import {useDeferredValue, useState} from 'react'
import {ScrollView, StyleSheet} from 'react-native'
import {useBack} from '../../hostpage/hooks'
import {SearchBox} from '../../office/SearchBox'
import {TitleBar} from '../../office/TitleBar'
import {findPeople} from '../../people/person'
import {PersonTile} from '../../people/PersonTile'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {AboveKeyboard} from '../../ui/keyboard'
import {Card} from '../../ui/Row'
import {officeDesign} from '../../ui/scale'
import {DeedTile, Tiles} from '../../ui/Tiles'
import {useReportNavigation, useReportParams} from '../navigation'
import {useNotices} from './notices'

/** All who may notify the user, or all who may not. */
export function NoticePersonPage() {
  const {title} = useReportParams<'NoticePersonPage'>()
  const navigation = useReportNavigation()
  const {notices, blank} = useNotices()
  const [text, setText] = useState('')
  const {allowed = [], blocked = []} = notices ?? {}
  const isAllowed = title === '允许汇报通知人员'
  // Hundreds are drawn in steps between which the page can be used.
  const people = useDeferredValue(findPeople(isAllowed ? allowed : blocked, text, 'part'))

  return (
    <AboveKeyboard style={styles.screen}>
      <TitleBar title={title} back={useBack()} />
      <SearchBox style={styles.search} text={text} change={setText} placeholder="搜索" />
      {people.length === 0 ? (
        <Blank small {...blank} waits={!notices && blank.waits} text="暂无数据" />
      ) : (
        <ScrollView keyboardShouldPersistTaps="handled">
          <Card style={styles.people}>
            <Tiles>
              {people.map(person => (
                <PersonTile key={person.userId} person={person} />
              ))}
              {isAllowed && (
                <DeedTile
                  name="添加"
                  picture={icons.addPerson}
                  onPress={() => navigation.navigate('EditNoticePerson', {title: '添加通知人员', noticeList: blocked})}
                />
              )}
              {isAllowed && (
                <DeedTile
                  name="删除"
                  picture={icons.removePerson}
                  onPress={() => navigation.navigate('EditNoticePerson', {title: '删除通知人员', noticeList: people})}
                />
              )}
            </Tiles>
          </Card>
        </ScrollView>
      )}
    </AboveKeyboard>
  )
}

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.reports},
  people: {paddingTop: officeDesign.scaleSize(16)},
  search: {marginTop: officeDesign.scaleSize(20)},
})
