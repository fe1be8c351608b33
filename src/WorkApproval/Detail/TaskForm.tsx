import type {ReactNode} from 'react'
import {ScrollView, StyleSheet} from 'react-native'
import {FieldCard} from '../../form/editors'
import {useBack} from '../../hostpage/page'
import {useStripColours} from '../../hostpage/strips'
import {FootButton} from '../../office/FootButton'
import {TextBox} from '../../office/TextBox'
import {TitleBar} from '../../office/TitleBar'
import {icons} from '../../ui/icons'
import {AboveKeyboard} from '../../ui/keyboard'
import {officeDesign} from '../../ui/scale'

type Props = {title: string; button?: {text: string; busy: boolean; disabled?: boolean; onPress: () => void}; children: ReactNode}

/** The frame of a screen on which something is done with a task. */
export function TaskForm({title, button, children}: Props) {
  const back = useBack()
  useStripColours(ground, button && '#FFFFFF')
  return (
    <AboveKeyboard style={styles.screen}>
      <TitleBar title={title} background={ground} icon={icons.back} onPress={back} />
      <ScrollView keyboardDismissMode="on-drag" keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        {children}
      </ScrollView>
      {button && <FootButton {...button} disabled={button.busy || button.disabled} />}
    </AboveKeyboard>
  )
}

const most = 200

type ReasonProps = {
  title: string
  placeholder?: string
  required?: boolean
  text: string
  change: (text: string) => void
  /** counts the letters that are still free */
  countsDown?: boolean
}

export const ReasonField = ({title, placeholder, required, text, change, countsDown}: ReasonProps) => (
  <FieldCard title={title} required={required}>
    <TextBox
      text={text}
      change={change}
      most={most}
      count={countsDown ? most - text.length : `${text.length} / ${most}`}
      placeholder={placeholder ?? `请输入${title}`}
      returnKeyType="send"
      submitBehavior="blurAndSubmit"
    />
  </FieldCard>
)

const {scaleSize} = officeDesign
const ground = '#F7F7FB'

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: ground},
  content: {paddingBottom: scaleSize(40)},
})
