import {useRoute} from '@react-navigation/native'
import {useEffect, useRef, useState} from 'react'
import {Keyboard, StyleSheet} from 'react-native'
import {useStore} from 'zustand'
import {useShallow} from 'zustand/react/shallow'
import {FieldPlace, FormPage} from '../../form/FormPage'
import {createPlaces} from '../../form/places'
import {firstFault} from '../../form/state'
import {useBack, useLeave, useLogin} from '../../hostpage/page'
import {useStripColours} from '../../hostpage/strips'
import {FootButton} from '../../office/FootButton'
import {NoData} from '../../office/NoData'
import {TitleBar} from '../../office/TitleBar'
import {icons} from '../../ui/icons'
import {AboveKeyboard} from '../../ui/keyboard'
import {useOverlays} from '../../ui/overlays'
import {Card, Row} from '../../ui/Row'
import {TouchSwitch} from '../../ui/TouchSwitch'
import {useOnce} from '../../ui/useOnce'
import {PeopleField} from '../Components/PeopleField'
import {tellAll} from '../Detail/events'
import {useApprovalParams} from '../navigation'
import {ApprovalSessionStore} from '../session'
import {ApproverFlow} from './ApproverFlow'
import {launchRules} from './fields'
import {changed, insertion} from './flow'
import {copiedTo, openLaunch, tellsChat, type Launch} from './launch'
import {LaunchField, useLaunchFields} from './LaunchField'
import {useTold} from './node'

const ground = '#F6F6F8'

/** An application is filled in, and kept as a draft or sent. */
export function LaunchDetails() {
  const params = useApprovalParams<'LaunchDetails'>()
  const back = useBack()
  useStripColours(ground, '#FFFFFF')
  const [launch, setLaunch] = useState<Launch>()
  const [hasFailed, setFailed] = useState(false)
  const newest = useRef<{company?: string}>({})

  async function open(): Promise<void> {
    const mine = (newest.current = {company: ApprovalSessionStore.userInfo.companyId})
    setLaunch(undefined)
    setFailed(false)
    const opened = await openLaunch(params).catch(() => undefined)
    if (mine !== newest.current) return opened?.close()
    setLaunch(opened)
    setFailed(!opened)
  }
  // The host may launch the page once more. What is being filled in stays, unless it belongs to another company.
  useLogin(() => {
    if (!launch || newest.current.company !== ApprovalSessionStore.userInfo.companyId) void open()
  })
  useEffect(() => () => launch?.close(), [launch])
  useEffect(() => () => void (newest.current = {}), [])

  return (
    <AboveKeyboard style={styles.screen}>
      <TitleBar title={launch?.now().title ?? ''} background={ground} icon={icons.back} onPress={back} />
      {launch ? <LaunchForm launch={launch} /> : <NoData needLoading={!hasFailed} failed={hasFailed} again={() => void open()} />}
    </AboveKeyboard>
  )
}

function LaunchForm({launch}: {launch: Launch}) {
  const {key} = useRoute()
  const {toast} = useOverlays()
  const leave = useLeave()
  const [places] = useState(createPlaces)
  const fields = useLaunchFields(launch)

  useTold('nodeGiven', ({place: {form, changes, before}, change}) => {
    if (form !== key) return
    launch.edit(changes ? flow => changed(flow, changes, change) : insertion(launch.now().flow, before, change))
  })

  async function finish(task: Promise<string | undefined>): Promise<void> {
    const fault = await task
    if (fault === undefined) {
      toast('提交成功')
      tellAll({})
      return leave()
    }
    if (fault) toast(fault)
    const wrong = firstFault(launchRules, launch.now())
    if (wrong) places.show(wrong.id)
  }
  const [submit, submits] = useOnce(() => finish(launch.submit()))
  const [keep, keeps] = useOnce(() => finish(launch.keep()))
  const busy = submits || keeps

  return (
    <>
      {/* "on-drag" would hide the keyboard in a browser as soon as the form scrolls to the field that is tapped. */}
      <FormPage places={places} onScrollBeginDrag={Keyboard.dismiss}>
        {fields.map(field => (
          <FieldPlace key={field.id} places={places} id={field.id}>
            <LaunchField launch={launch} field={field} places={places} />
          </FieldPlace>
        ))}
        <Way launch={launch} form={key} />
      </FormPage>
      <FootButton
        text="提交申请"
        busy={submits}
        disabled={busy}
        onPress={submit}
        lesser={{text: '保存至草稿', onPress: keep}}
      />
    </>
  )
}

/** Who decides, and who hears of it. */
function Way({launch, form}: {launch: Launch; form: string}) {
  const {store} = launch
  const orgId = useStore(store, ({memberships}) => memberships[0]?.virtualOrgId)
  const showsPeople = useStore(store, state => state.showsPeople)
  const isGraph = useStore(store, ({graph}) => graph !== undefined)
  const copied = useStore(store, useShallow(copiedTo))
  const tells = useStore(store, tellsChat)
  return (
    <>
      {(orgId || (showsPeople && !isGraph)) && <ApproverFlow launch={launch} form={form} />}
      {showsPeople && (
        <PeopleField
          title="抄送"
          note="审批通过后 将通知抄送人"
          add="添加抄送人"
          people={copied}
          change={launch.copyTo}
          most={50}
          orgId={orgId}
        />
      )}
      <Card>
        <Row title="同步到聊天" right={<TouchSwitch label="同步到聊天" value={tells} onValueChange={() => launch.tellChat(!tells)} />} />
      </Card>
    </>
  )
}

const styles = StyleSheet.create({screen: {flex: 1, backgroundColor: ground}})
