import {useEffect, useState} from 'react'
import {Image, StyleSheet, View, type ImageSourcePropType} from 'react-native'
import {useBack} from '../../hostpage/hooks'
import {afterPause} from '../../tasks/afterPause'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {Pressable} from '../../ui/Press'
import {phoneDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {GroupImages} from '../assets/images'
import {SearchHead} from '../Components/SearchHead'
import {scenes} from '../launch'
import {useGroupNavigation} from '../navigation'
import {useGroupPage, type GroupPage} from '../page'
import {MessageSerach} from './MessageSerach'
import {createSearch} from './search'

const {groupList, groupPhoto, groupVideo, groupFiles, gorupDate} = GroupImages.Group

type Entry = [
  label: string,
  icon: ImageSourcePropType,
  route: 'GroupSearchMembers' | 'GroupSerachImg' | 'GroupSerachVideo' | 'GroupSerachFile' | 'GroupSerachDate',
]

const entries: Entry[] = [
  ['群员', groupList, 'GroupSearchMembers'],
  ['照片', groupPhoto, 'GroupSerachImg'],
  ['视频', groupVideo, 'GroupSerachVideo'],
  ['文件', groupFiles, 'GroupSerachFile'],
  ['日期', gorupDate, 'GroupSerachDate'],
]

/** Searches once the user has stopped typing. What was found for an earlier word is gone at once. */
function createWordSearch(page: GroupPage) {
  const search = createSearch(page, 'words')
  const {later, cancel} = afterPause(search.find, 200)
  return {
    search,
    cancel,
    type(word: string): void {
      search.find('')
      if (word) later(word)
      else cancel()
    },
  }
}

/** What each page has searched last. */
const searches = new WeakMap<GroupPage, ReturnType<typeof createWordSearch>>()

/** Finds what was said in a chat. */
export function GroupSearch() {
  const page = useGroupPage()
  const navigation = useGroupNavigation()
  const back = useBack()
  const [words] = useState(() => (page.settings.keepsSearch && searches.get(page)) || createWordSearch(page))
  const [word, setWord] = useState(words.search.word)
  useEffect(() => {
    searches.set(page, words)
    return words.cancel
  }, [page, words])
  const isGroup = page.launch.scene === scenes.group

  function change(typed: string) {
    setWord(typed)
    words.type(typed)
  }

  function cancel() {
    change('')
    back()
  }

  return (
    <AboveKeyboard style={styles.screen}>
      <SearchHead text={word} change={change} goBack={cancel} />
      {word ? (
        <MessageSerach search={words.search} keyword={word} />
      ) : (
        <>
          <Text style={styles.hint}>快速查找聊天内容</Text>
          <View style={styles.entries}>
            {entries
              .filter(([label]) => isGroup || label !== '群员')
              .map(([label, icon, route]) => (
                <Pressable key={label} style={styles.entry} onPress={() => navigation.navigate(route)}>
                  <Image source={icon} style={styles.icon} />
                  <Text style={styles.label}>{label}</Text>
                </Pressable>
              ))}
          </View>
        </>
      )}
    </AboveKeyboard>
  )
}

const {scaleSize} = phoneDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.screen},
  hint: {marginTop: scaleSize(40), textAlign: 'center', fontSize: scaleSize(13), color: colours.content},
  entries: {flexDirection: 'row', justifyContent: 'center', flexWrap: 'wrap', marginTop: scaleSize(16)},
  entry: {width: scaleSize(70), alignItems: 'center', paddingVertical: scaleSize(12)},
  icon: {width: scaleSize(44), height: scaleSize(44)},
  label: {marginTop: scaleSize(8), fontSize: scaleSize(13), color: colours.title},
})
