import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {BelowStatusBar, useStripColours} from '../hostpage/strips'
import {useDrawer} from '../ui/overlays/drawers'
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
  const open = useDrawer<readonly Person[], [picker: Picker, low?: boolean]>(
    (answer, picker, low) => {
      const Frame = low ? Low : Whole
      return (
        <Frame>
          <PeoplePicker picker={picker} low={low} answer={answer} />
        </Frame>
      )
    },
    {fills: true},
  )
  return ({low, ...opening}) => {
    const picker = createPicker(opening)
    void picker.complete()
    return open(picker, low)
  }
}

function Whole({children}: {children: ReactNode}) {
  useStripColours(ground)
  return children
}

const Low = ({children}: {children: ReactNode}) => (
  <BelowStatusBar>
    <View style={styles.frame}>
      <View style={styles.low}>{children}</View>
    </View>
  </BelowStatusBar>
)

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  frame: {flex: 1, justifyContent: 'flex-end', pointerEvents: 'box-none'},
  low: {height: scaleSize(800), borderTopLeftRadius: scaleSize(32), borderTopRightRadius: scaleSize(32), overflow: 'hidden'},
})
