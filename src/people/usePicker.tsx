import {useRef, type ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {BelowStatusBar, useStripColours} from '../hostpage/strips'
import {colours} from '../ui/colours'
import {useDrawer} from '../ui/overlays/drawers'
import {sheet} from '../ui/overlays/sheet'
import {officeDesign} from '../ui/scale'
import type {Directory} from './directory'
import {ground, PeoplePicker} from './PeoplePicker'
import type {Person} from './person'
import {createPicker, type Picker} from './picker'
import type {PickerSettings} from './settings'

type Opening = {
  settings: PickerSettings
  directory: Directory
  /** who was chosen before */
  given?: readonly Person[]
  most?: number
  /** it leaves some of the page in sight */
  low?: boolean
}

/** A picker over the page: `await pick({settings, directory, given})` gives who was chosen. */
export function usePicker(): (opening: Opening) => Promise<readonly Person[] | undefined> {
  const shown = useRef<Picker>(undefined)
  const stepBack = () => shown.current?.stepBack() ?? false
  const openWhole = useDrawer<readonly Person[], [Picker]>(
    (answer, picker) => (
      <Whole>
        <PeoplePicker picker={picker} answer={answer} />
      </Whole>
    ),
    {fills: true, stepBack},
  )
  const openLow = useDrawer<readonly Person[], [Picker]>(
    (answer, picker) => (
      <BelowStatusBar>
        <View style={styles.low}>
          <PeoplePicker picker={picker} low answer={answer} />
        </View>
      </BelowStatusBar>
    ),
    {stepBack},
  )
  return ({low, ...opening}) => {
    const picker = createPicker(opening)
    shown.current = picker
    void picker.complete()
    return (low ? openLow : openWhole)(picker)
  }
}

function Whole({children}: {children: ReactNode}) {
  useStripColours(ground, colours.white)
  return children
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  low: {...sheet, height: scaleSize(800), flexShrink: 1},
})
