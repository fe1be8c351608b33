import {useEffect, useState} from 'react'
import {Keyboard, StyleSheet, View} from 'react-native'
import {claim, forget, store, stored} from '../../device/storage'
import {useBack, useLogin} from '../../hostpage/hooks'
import {SearchBox} from '../../office/SearchBox'
import {SearchHistory} from '../../office/SearchHistory'
import {TitleBar} from '../../office/TitleBar'
import {colours} from '../../ui/colours'
import {useOverlays} from '../../ui/overlays/overlays'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {useApprovalNavigation, useApprovalParams} from '../navigation'
import {ApprovalEventBus, ApprovalSessionStore} from '../session'
import {useTellSearched} from './events'

function keptHistory(): string[] {
  claim('historyList', ApprovalSessionStore.userInfo.userId)
  return stored('historyList')
}

function colourStrips(top: string | undefined, bottom: string): void {
  ApprovalEventBus.$emit('changeStatusBarColor', top)
  ApprovalEventBus.$emit('changeBottomSafeAreaColor', bottom)
}

/** Where a keyword for a list of approvals is typed, or taken from those used before. */
export function ApprovalSearchPage() {
  const {keyWord, source} = useApprovalParams<'SearchPage'>()
  const navigation = useApprovalNavigation()
  const back = useBack()
  const tellSearched = useTellSearched(source)
  const overlays = useOverlays()
  const [searchKey, setSearchKey] = useState(keyWord)
  const [historyList, setHistoryList] = useState<string[]>([])
  const login = useLogin(() => setHistoryList(keptHistory()))

  useEffect(() => {
    colourStrips(colours.approvals, colours.approvals)
    return () => colourStrips(undefined, colours.white)
  }, [])

  function search(word: string | null): void {
    navigation.popTo(source)
    tellSearched(word)
  }

  function searchTyped(typed: string | null): void {
    // Whose words they are is known only after the login.
    if (typed && login === 'in') {
      // Another page may have searched meanwhile.
      const words = keptHistory()
      if (!words.includes(typed)) store('historyList', [...words, typed])
    }
    search(typed)
  }

  function askToClear(): void {
    Keyboard.dismiss()
    const clear = () => {
      forget('historyList')
      setHistoryList([])
    }
    overlays.open({side: 'centre', draw: close => <ClearDialog close={close} clear={clear} />})
  }

  return (
    <View style={styles.screen}>
      <TitleBar title="搜索" background={colours.screen} back={back} />
      <SearchBox
        autoFocus
        style={styles.box}
        textStyle={styles.input}
        placeholder="搜索编号/人员/审批内容"
        text={searchKey ?? ''}
        change={setSearchKey}
        // A keyboard may hand over its last letters together with its search key, before they are drawn.
        onSubmitEditing={({nativeEvent: {text}}) => searchTyped(text || searchKey)}
      />
      <SearchHistory words={historyList} search={search} clear={askToClear} />
    </View>
  )
}

function ClearDialog({close, clear}: {close: () => void; clear: () => void}) {
  const button = (name: string, look: object, onPress: () => void) => (
    <Pressable style={styles.button} onPress={onPress}>
      <Text style={look}>{name}</Text>
    </Pressable>
  )
  const confirm = () => {
    clear()
    close()
  }
  return (
    <View style={styles.dialog}>
      <Text style={styles.question}>是否清空所有历史记录</Text>
      <View style={styles.buttons}>
        {button('取消', styles.cancel, close)}
        {button('确定', styles.confirm, confirm)}
      </View>
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.approvals},
  box: {height: scaleSize(64), marginVertical: scaleSize(16), paddingHorizontal: scaleSize(20)},
  input: {fontSize: scaleSize(26), color: colours.chatTitle},
  dialog: {width: 270, height: 120, borderRadius: 12, backgroundColor: colours.white},
  question: {flex: 1, paddingTop: 26, textAlign: 'center', fontSize: 16, color: colours.title},
  buttons: {
    height: 46,
    flexDirection: 'row',
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colours.line,
  },
  button: {flex: 1, alignItems: 'center', justifyContent: 'center'},
  cancel: {fontSize: 16, color: colours.content},
  confirm: {fontSize: 16, color: colours.search},
})
