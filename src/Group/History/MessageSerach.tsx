import {StyleSheet, View} from 'react-native'
import {messageTime} from '../../text/times'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {PagedList} from '../../ui/lists/PagedList'
import {MarkedText} from '../../ui/MarkedText'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {useTimed} from '../../ui/useTimed'
import {HeadImage} from '../Components/HeadImage'
import {useGroupNavigation} from '../navigation'
import {useGroupPage} from '../page'
import {keyOf, lineOf, type Message} from './messages'
import {showInChat} from './opening'
import {useFound, type Search} from './search'

/** Messages that were found. A tap shows the chat where one of them stands. */
export function MessageSerach({search, keyword}: {search: Search; keyword: string}) {
  const {launch} = useGroupPage()
  const navigation = useGroupNavigation()
  const found = useFound(search)

  function open(message: Message) {
    showInChat(launch, message)
    navigation.popToTop()
    search.find('')
  }

  return (
    <PagedList
      small
      pager={search.pager}
      rows={[...found]}
      answers={keyword}
      keyOf={keyOf}
      draw={message => <Result message={message} keyword={keyword} onPress={() => open(message)} />}
      ListHeaderComponent={
        found.length > 0 ? (
          <Text style={styles.count}>
            共 <Text style={styles.marked}>{found.length}</Text> 条与 “{keyword}” 相关的记录
          </Text>
        ) : undefined
      }
      empty={
        <Blank
          small
          text={
            <>
              没有找到“<Text style={styles.marked}>{keyword}</Text>”相关的聊天记录
            </>
          }
        />
      }
    />
  )
}

function Result({message, keyword, onPress}: {message: Message; keyword: string; onPress: () => void}) {
  const {senderId, sender, shownAt} = message
  const line = lineOf(message)
  const time = useTimed(() => messageTime(shownAt))
  return (
    <Pressable touch="row" style={styles.row} onPress={onPress}>
      <HeadImage userId={senderId} userName={sender} size={40} />
      <View style={styles.texts}>
        <View style={styles.head}>
          <Text style={styles.name} numberOfLines={1}>
            {sender}
          </Text>
          <Text style={styles.time}>{time}</Text>
        </View>
        {line !== '' && <MarkedText style={styles.line} text={line} word={message.kind === 1 ? keyword : ''} />}
      </View>
    </Pressable>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  count: {paddingHorizontal: scaleSize(16), paddingVertical: scaleSize(10), fontSize: scaleSize(13), color: colours.content},
  marked: {color: colours.main},
  row: {flexDirection: 'row', alignItems: 'center', paddingLeft: scaleSize(16), backgroundColor: colours.white},
  texts: {
    flex: 1,
    minHeight: scaleSize(64),
    justifyContent: 'center',
    marginLeft: scaleSize(12),
    paddingVertical: scaleSize(10),
    paddingRight: scaleSize(16),
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colours.line,
  },
  head: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  name: {flexShrink: 1, fontSize: scaleSize(15), fontWeight: 'bold', color: colours.title},
  time: {marginLeft: scaleSize(8), fontSize: scaleSize(12), color: colours.content},
  line: {marginTop: scaleSize(4), fontSize: scaleSize(14), color: colours.content},
})
