import {useEffect, useState} from 'react'
import {AppEvents} from '../../hostpage/appEvents'
import {useBack, useLeave, useLogin} from '../../hostpage/hooks'
import {useStripColours} from '../../hostpage/strips'
import {TitleBar} from '../../office/TitleBar'
import {ground, PeoplePicker} from '../../people/PeoplePicker'
import {peopleIn, type Person} from '../../people/person'
import {createPicker} from '../../people/picker'
import {pickers} from '../../people/settings'
import {parseJson, recordsOf} from '../../text/json'
import {Blank} from '../../ui/Blank'
import {useReportParams} from '../navigation'
import {colleagues} from '../pickPeople'

/** Where the host has the user choose who gets a shared report. */
export function ShareSelectContact() {
  useStripColours(ground)
  const state = useLogin()
  const leave = useLeave()
  if (state === 'in') return <Choice />
  return (
    <>
      <TitleBar title="选择人员" background={ground} back={leave} />
      <Blank waits />
    </>
  )
}

function Choice() {
  const {selectArr, sendMessage} = useReportParams<'ShareSelectContact'>()
  const leave = useLeave()
  const given = recordsOf(parseJson(selectArr))
  const [picker] = useState(() =>
    createPicker({settings: pickers.recipients, directory: colleagues(), given: peopleIn('reportStaff', given)}),
  )
  useEffect(() => void picker.complete(), [picker])
  useBack(way => way === 'control' || !picker.stepBack())

  /** Whoever leaves without a choice hands back those who were given. */
  function answer(people?: readonly Person[]): void {
    const selectSatffList = people ? people.map(({record}) => record) : given
    AppEvents.$emit('EventSeletContactType', {selectSatffList, sendMessage})
    leave()
  }

  return <PeoplePicker picker={picker} answer={answer} />
}
