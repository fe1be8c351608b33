import {createContext, use, useState, type ReactNode} from 'react'
import {Keyboard, StyleSheet, View} from 'react-native'
import {FieldCard} from '../../form/editors'
import {FieldPlace, FormPage} from '../../form/FormPage'
import {createPlaces} from '../../form/places'
import {useBack} from '../../hostpage/hooks'
import {useStripColours} from '../../hostpage/strips'
import {FootButton} from '../../office/FootButton'
import {TextBox} from '../../office/TextBox'
import {TitleBar} from '../../office/TitleBar'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {Shield} from '../../ui/Shield'

type Props = {title: string; button?: {text: string; busy: boolean; disabled?: boolean; onPress: () => void}; children: ReactNode}

/** For how long a tap may still be meant for the word that opened the form, in ms. An agreement goes out without a question. */
const settles = 500

const FormPlaces = createContext(createPlaces())

/** The frame of a screen on which something is done with a task. */
export function TaskForm({title, button, children}: Props) {
  const back = useBack()
  const [places] = useState(createPlaces)
  useStripColours(ground, button && colours.white)
  return (
    <AboveKeyboard style={styles.screen}>
      <TitleBar title={title} background={ground} back={back} />
      <FormPage places={places} onScrollBeginDrag={Keyboard.dismiss}>
        <FormPlaces value={places}>{children}</FormPlaces>
      </FormPage>
      {button && (
        <View>
          <FootButton {...button} disabled={button.busy || button.disabled} />
          <Shield lasts={settles} />
        </View>
      )}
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

export function ReasonField({title, placeholder, required, text, change, countsDown}: ReasonProps) {
  const places = use(FormPlaces)
  return (
    <FieldPlace places={places} id={title}>
      <FieldCard title={title} required={required}>
        <TextBox
          ref={places.input(title)}
          text={text}
          change={change}
          most={most}
          count={countsDown ? most - text.length : `${text.length} / ${most}`}
          placeholder={placeholder ?? `请输入${title}`}
          returnKeyType="send"
          submitBehavior="blurAndSubmit"
        />
      </FieldCard>
    </FieldPlace>
  )
}

const ground = colours.approvals

const styles = StyleSheet.create({screen: {flex: 1, backgroundColor: ground}})
