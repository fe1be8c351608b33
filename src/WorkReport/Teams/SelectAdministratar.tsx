import {useState} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {useBack} from '../../hostpage/hooks'
import {TitleBar} from '../../office/TitleBar'
import {takeOut} from '../../people/choice'
import type {Person} from '../../people/person'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {useConfirm} from '../../ui/overlays/drawers'
import {Avatar} from '../../ui/pictures/Avatar'
import {Pressable, Word} from '../../ui/Press'
import {Card} from '../../ui/Row'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {useReportNavigation, useReportParams} from '../navigation'
import {useTell, useTold} from './events'

/** A team's administrators. They are handed back when the screen is left. */
export function SelectAdministratar() {
  const {teamPersonList, administrators: before} = useReportParams<'SelectAdministratar'>()
  const navigation = useReportNavigation()
  const confirm = useConfirm()
  const tell = useTell()
  const [administrators, setAdministrators] = useState(before)
  useTold('EventUpdateSelectPerson', ({staffList}) => setAdministrators(staffList))
  const back = useBack(() => {
    tell('EventUpdateAdminList', {staffList: administrators})
    return true
  })
  const dismiss = async (person: Person) => {
    if (await confirm(`取消的${person.name}管理员`)) setAdministrators(now => takeOut(now, [person]))
  }
  const add = () => navigation.navigate('TeamStaffModal', {popTitle: '设置管理员', teamPersonList, ticked: administrators})

  return (
    <View style={styles.screen}>
      <TitleBar title="选择团队管理员" back={back} />
      <ScrollView>
        <Card>
          {administrators.map(person => (
            <View key={person.memberId} style={styles.row}>
              <Avatar name={person.name} photo={person.avatar} size={scaleSize(72)} />
              <Text style={styles.name} numberOfLines={1}>
                {person.name}
              </Text>
              <Word accessibilityLabel={`移除${person.name}`} style={styles.dismiss} onPress={() => dismiss(person)}>
                移除
              </Word>
            </View>
          ))}
          <Pressable touch="row" style={styles.row} onPress={add}>
            <Image source={icons.addPerson} style={styles.add} />
            <Text style={styles.name}>添加群管理员</Text>
          </Pressable>
        </Card>
        <Text style={styles.note}>如果是内部团队，添加或删除管理员后，对应Talvren群会同步更新管理员</Text>
      </ScrollView>
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.reports},
  row: {
    height: scaleSize(112),
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(24),
    paddingHorizontal: scaleSize(32),
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colours.line,
  },
  add: {width: scaleSize(72), height: scaleSize(72)},
  name: {flex: 1, fontSize: scaleSize(30), color: colours.title},
  dismiss: {
    paddingVertical: scaleSize(10),
    paddingHorizontal: scaleSize(24),
    borderRadius: scaleSize(28),
    overflow: 'hidden',
    backgroundColor: colours.alertGround,
    fontSize: scaleSize(26),
    color: colours.alert,
  },
  note: {padding: scaleSize(32), fontSize: scaleSize(26), lineHeight: scaleSize(38), color: colours.content},
})
