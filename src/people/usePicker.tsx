import {useDrawer} from '../ui/drawers'
import type {Directory} from './directory'
import {PeoplePicker} from './PeoplePicker'
import type {Person} from './person'
import {createPicker, type Picker} from './picker'
import type {PickerSettings} from './settings'

type Opening = {
  settings: PickerSettings
  directory: Directory
  /** who was chosen before */
  given?: readonly Person[]
  most?: number
  crossed?: boolean
}

/** A picker over the whole screen: `await pick({settings, directory, given})` gives who was chosen. */
export function usePicker(): (opening: Opening) => Promise<readonly Person[] | undefined> {
  const open = useDrawer<readonly Person[], [picker: Picker, crossed?: boolean]>(
    (answer, picker, crossed) => <PeoplePicker picker={picker} crossed={crossed} answer={answer} />,
    {fills: true},
  )
  return ({crossed, ...opening}) => {
    const picker = createPicker(opening)
    void picker.complete()
    return open(picker, crossed)
  }
}
