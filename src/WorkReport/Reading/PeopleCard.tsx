import {useState} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {DetailCard} from '../../office/DetailCard'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {Avatar} from '../../ui/pictures/Avatar'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {Tile, tileSize} from '../../ui/Tiles'
import {ReportImages} from '../Assets/images'
import {FirstTiles} from '../Components/FirstTiles'
import type {Like, Reader} from '../records'

type Props = {read: Reader[]; unread: Reader[]; likes: Like[]}

/** Who has read a report, who has yet to, and who likes it. */
export function PeopleCard({read, unread, likes}: Props) {
  const [tab, setTab] = useState<'阅读' | '点赞'>('阅读')
  const readers = [...read.map(one => ({...one, hasRead: true})), ...unread.map(one => ({...one, hasRead: false}))]
  const people =
    tab === '阅读'
      ? readers
      : likes.map(({fromName, fromAvatar, userDetail}) => ({
          userDetail: userDetail ?? {userName: fromName, avatar: fromAvatar},
          hasRead: false,
        }))

  return (
    <DetailCard>
      <View style={styles.tabs} accessibilityRole="tablist">
        {(['阅读', '点赞'] as const).map(name => (
          <Pressable
            key={name}
            accessibilityRole="tab"
            accessibilityState={{selected: name === tab}}
            hitSlop={10}
            onPress={() => setTab(name)}>
            <Text style={[styles.tab, name === tab && styles.selected]}>{name}</Text>
          </Pressable>
        ))}
        <Text style={styles.count}>{tab === '阅读' && readers.length > 0 ? `${read.length}/${readers.length} 已读` : ''}</Text>
      </View>
      {people.length > 0 ? (
        <FirstTiles
          inset
          people={people}
          draw={({userDetail, hasRead}, place) => {
            const {userName, avatar} = userDetail
            return (
              <Tile key={place} name={userName}>
                <Avatar name={userName} photo={avatar} size={tileSize} />
                {hasRead && <Image accessibilityLabel="已读" source={ReportImages.Common.read} style={styles.tick} />}
              </Tile>
            )
          }}
        />
      ) : (
        tab === '点赞' && <Blank small text="暂无点赞" />
      )}
    </DetailCard>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  tabs: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(32), marginBottom: scaleSize(20)},
  tab: {fontSize: scaleSize(30), color: colours.tips},
  selected: {fontWeight: 'bold', color: colours.chatTitle},
  count: {flex: 1, textAlign: 'right', fontSize: scaleSize(24), color: colours.content},
  tick: {position: 'absolute', top: tileSize - scaleSize(30), right: 0, width: scaleSize(32), height: scaleSize(32)},
})
