import {useEffect, useRef, useState} from 'react'
import {Keyboard, StyleSheet} from 'react-native'
import {useStore} from 'zustand'
import {useShallow} from 'zustand/react/shallow'
import {FieldCard} from '../../form/editors'
import {useFields} from '../../form/form'
import {FieldPlace, FormPage} from '../../form/FormPage'
import {createPlaces} from '../../form/places'
import {firstFault, firstLoss} from '../../form/state'
import {useBack, useIsOpen, useLeave, useLogin} from '../../hostpage/hooks'
import {useStripColours} from '../../hostpage/strips'
import {FootButton} from '../../office/FootButton'
import {TitleBar} from '../../office/TitleBar'
import {useOnce} from '../../tasks/useOnce'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {useOverlays} from '../../ui/overlays/overlays'
import {Card, Row} from '../../ui/Row'
import {TouchSwitch} from '../../ui/TouchSwitch'
import {PeopleField} from '../Components/PeopleField'
import {tellAll} from '../Detail/events'
import {useApprovalParams} from '../navigation'
import {ApprovalSessionStore} from '../session'
import {leaveApplication, openApplication, wayFault, type Application} from './application'
import {ApproverFlow, WaySign} from './ApproverFlow'
import {FieldEditor} from './FieldEditor'
import {applicationRules} from './fields'
import {insertion} from './flow'
import {useTold} from './node'
import {copiedTo, isWayKnown, shownFlow, tellsChat} from './way'

const ground = colours.form
/** where those who decide stand, among the ids of the fields */
const deciders = 'way'

/** An application is filled in, and kept as a draft or sent. */
export function LaunchDetails() {
  const params = useApprovalParams<'LaunchDetails'>()
  /** The host closes pages, as a lost login does. */
  const isTaken = useRef(true)
  const back = useBack(() => {
    isTaken.current = false
    return true
  })
  const [application, setApplication] = useState<Application>()
  useStripColours(ground, application && colours.white)
  const [failure, setFailure] = useState<Error>()
  const newest = useRef<{company?: string}>({})

  function open(): void {
    const mine = (newest.current = {company: ApprovalSessionStore.userInfo.companyId})
    const isAwaited = (): boolean => mine === newest.current
    setApplication(undefined)
    setFailure(undefined)
    openApplication(params).then(
      // Whoever has turned back meanwhile finds it there the next time.
      opened => (isAwaited() ? setApplication(opened) : leaveApplication(opened, true)),
      (error: Error) => isAwaited() && setFailure(error),
    )
  }
  // The host may launch the page once more. What is being filled in stays, unless it belongs to another company.
  useLogin(() => {
    if (!application || newest.current.company !== ApprovalSessionStore.userInfo.companyId) open()
  })
  useEffect(() => () => void (application && leaveApplication(application, isTaken.current)), [application])
  useEffect(() => () => void (newest.current = {}), [])

  return (
    <AboveKeyboard style={styles.screen}>
      <TitleBar written title={application?.now().title ?? ''} background={ground} back={back} />
      {application ? <ApplicationForm application={application} /> : <Blank waits={!failure} failed={failure} again={open} />}
    </AboveKeyboard>
  )
}

function ApplicationForm({application}: {application: Application}) {
  const {toast} = useOverlays()
  const leave = useLeave()
  const isOpen = useIsOpen()
  const [places] = useState(createPlaces)
  const fields = useFields(application)
  const goesOut = useStore(application.store, state => state.goesOut)

  useTold('nodeGiven', ({place: {form, changes, before}, change}) => {
    if (form !== application.key) return
    application.edit(
      changes ? {does: 'change', node: changes, to: change} : insertion(shownFlow(application.now()), before, change),
    )
  })

  async function finish(task: Promise<string | undefined>): Promise<void> {
    const fault = await task
    // Where no answer came, it may stand in the lists all the same.
    if (!fault) tellAll({})
    if (fault === undefined) {
      toast('提交成功')
      return leave()
    }
    // Of a form that was left the user hears by its name.
    if (!isOpen()) return
    if (fault) toast(fault)
    const form = application.now()
    const wrong = (form.tried && firstFault(applicationRules, form)) || firstLoss(form)
    if (wrong) places.show(wrong.id)
    else if (form.tried && wayFault(form)) places.show(deciders)
  }
  const [submit, submits] = useOnce(() => finish(application.submit()))
  const [keep, keeps] = useOnce(() => finish(application.keep()))

  return (
    <>
      {/* "on-drag" would hide the keyboard in a browser as soon as the form scrolls to the field that is tapped. */}
      <FormPage places={places} still={goesOut} onScrollBeginDrag={Keyboard.dismiss}>
        {fields.map(field => (
          <FieldPlace key={field.id} places={places} id={field.id}>
            <FieldEditor application={application} field={field} places={places} />
          </FieldPlace>
        ))}
        <FieldPlace places={places} id={deciders}>
          <Way application={application} />
        </FieldPlace>
      </FormPage>
      <FootButton
        text="提交申请"
        busy={submits}
        disabled={submits || keeps}
        onPress={submit}
        lesser={{text: '保存至草稿', busy: keeps, onPress: keep}}
      />
    </>
  )
}

/** Who decides, and who hears of it. */
function Way({application}: {application: Application}) {
  const {store} = application
  const orgId = useStore(store, ({member}) => member?.virtualOrgId)
  const showsPeople = useStore(store, ({way}) => way.showsPeople)
  const isGraph = useStore(store, ({way}) => way.graph !== undefined)
  const isKnown = useStore(store, isWayKnown)
  const copied = useStore(store, useShallow(copiedTo))
  const tells = useStore(store, tellsChat)
  return (
    <>
      {(orgId || (showsPeople && !isGraph)) && <ApproverFlow application={application} />}
      {!orgId && !showsPeople && !isGraph && !isKnown && (
        <FieldCard title="审批人" required tool={<WaySign application={application} />}>
          {null}
        </FieldCard>
      )}
      {showsPeople && (
        <PeopleField
          title={`抄送 ${copied.length}`}
          note="审批通过后 将通知抄送人"
          add="添加抄送人"
          people={copied}
          change={next => application.copyTo(next(copiedTo(application.now())))}
          tapRemoves
          orgId={orgId}
        />
      )}
      <Card>
        <Row
          title="同步到聊天"
          right={<TouchSwitch label="同步到聊天" value={tells} onValueChange={() => application.tellChat(!tells)} />}
        />
      </Card>
    </>
  )
}

const styles = StyleSheet.create({screen: {flex: 1, backgroundColor: ground}})
