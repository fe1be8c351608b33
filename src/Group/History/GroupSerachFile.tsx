import {useEffect, useState} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {openOnHost} from '../../hostpage/openOnHost'
import {fileNameIn} from '../../text/names'
import {messageTime} from '../../text/times'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {PagedList} from '../../ui/lists/PagedList'
import {useOverlays} from '../../ui/overlays/overlays'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {useTimed} from '../../ui/useTimed'
import {fileIcon} from '../Components/fileIcon'
import {GroupNavBar} from '../Components/GroupNavBar'
import {useGroupPage} from '../page'
import {keyOf, sizeOf, type Message} from './messages'
import {createSearch, useFound} from './search'

/** The files that were sent in a chat. */
export function GroupSerachFile() {
  const page = useGroupPage()
  const {toast} = useOverlays()
  const [search] = useState(() => createSearch(page, 'files'))
  const found = useFound(search)
  useEffect(() => void search.pager.first(), [search])

  function open({file: {url, name}}: Message) {
    if (url && name) openOnHost('ToastExample', 'onFileBubbleClick', url, fileNameIn(name))
    else toast('文件打开错误')
  }

  return (
    <View style={styles.screen}>
      <GroupNavBar title="文件" />
      <PagedList
        pager={search.pager}
        rows={[...found]}
        keyOf={keyOf}
        draw={message => <FileRow message={message} onPress={() => open(message)} />}
        empty={<Blank text="暂无内容" />}
        endText="没有更多啦"
      />
    </View>
  )
}

function FileRow({message, onPress}: {message: Message; onPress: () => void}) {
  const time = useTimed(() => messageTime(message.sentAt))
  return (
    <Pressable touch="row" style={styles.row} onPress={onPress}>
      <Image source={fileIcon(message.file.name)} style={styles.icon} />
      <View style={styles.texts}>
        <Text style={styles.name} numberOfLines={1}>
          {message.file.name || '无法识别的文件'}
        </Text>
        <View style={styles.details}>
          <Text style={styles.detail}>{sizeOf(message)}</Text>
          <Text style={[styles.detail, styles.sender]} numberOfLines={1}>
            {message.sender}
          </Text>
          <Text style={styles.detail}>{time}</Text>
        </View>
      </View>
    </Pressable>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.screen},
  row: {flexDirection: 'row', alignItems: 'center', paddingLeft: scaleSize(16), backgroundColor: colours.white},
  icon: {width: scaleSize(40), height: scaleSize(40)},
  texts: {
    flex: 1,
    minHeight: scaleSize(68),
    paddingVertical: scaleSize(10),
    justifyContent: 'center',
    marginLeft: scaleSize(12),
    paddingRight: scaleSize(16),
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colours.line,
  },
  name: {fontSize: scaleSize(15), fontWeight: 'bold', color: colours.title},
  details: {flexDirection: 'row', flexWrap: 'wrap', columnGap: scaleSize(12), marginTop: scaleSize(4)},
  detail: {fontSize: scaleSize(12), color: colours.content},
  sender: {flexShrink: 1},
})
