import {useRef, useState, type ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import type {PageHandle} from '../../device/webPage'
import {useStatusBarGap} from '../../hostpage/strips'
import {ServicePage} from '../../office/ServicePage'
import {TitleBar} from '../../office/TitleBar'
import {WordButton} from '../../office/WordButton'
import {colours} from '../../ui/colours'
import {usePageMessages} from './messages'

type Props = {
  title: string
  back: () => void
  /** nothing as long as there is none */
  address?: string
  /** stands in place of a page without an address */
  children?: ReactNode
}

/** This page is saved from the title bar. */
const saved = '编辑应用'

/** A web page of the reports under a title. It can open screens of the app, and hide the title. */
export function ReportWebPage({title, back, address, children}: Props) {
  const page = useRef<PageHandle>(null)
  /** where the page draws its own title bar; at another address it begins anew */
  const [ownBarAt, setOwnBarAt] = useState<string>()
  const hasOwnBar = address !== undefined && address === ownBarAt
  const gap = useStatusBarGap()
  const hear = usePageMessages()
  function take(text: string): void {
    const drawsBar = hear(text)
    if (drawsBar !== undefined) setOwnBarAt(drawsBar ? address : undefined)
  }
  const save = () => page.current?.run('receiveMessage("RN向H5传递新的数据")')

  return (
    <View style={styles.screen}>
      {hasOwnBar ? (
        <View style={{height: gap}} />
      ) : (
        <TitleBar
          title={title}
          background={ground}
          back={back}
          tabBarExtraContent={title === saved && <WordButton text="保存" onPress={save} />}
        />
      )}
      {address ? <ServicePage ref={page} address={address} onMessage={take} /> : children}
    </View>
  )
}

const ground = colours.reports

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: ground},
})
