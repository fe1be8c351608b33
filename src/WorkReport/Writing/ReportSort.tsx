import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {StyleSheet} from 'react-native'
import {createPlaces} from '../../form/places'
import {firstFault, firstLoss} from '../../form/state'
import {useBack, useLeave, useLogin, usePage} from '../../hostpage/hooks'
import {FootButton} from '../../office/FootButton'
import {TitleBar} from '../../office/TitleBar'
import {peopleIn} from '../../people/person'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {AboveKeyboard} from '../../ui/keyboard'
import {useConfirm} from '../../ui/overlays/drawers'
import {overlays} from '../../ui/overlays/overlays'
import {frontPage} from '../../ui/overlays/pages'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {useTemplateAnswer, useTemplateSheet} from '../Components/templates'
import {useReportNavigation, useReportParams, type ReportSortParams} from '../navigation'
import {leaveDraft, openDraft, useDraft, type Draft, type Opening} from './draft'
import {reportRules} from './fields'
import {ReportForm, toWhom} from './ReportForm'

/** What a page is opened for. */
function openingOf({templateId, entryType, reportId, reportDate: day, ...proposed}: ReportSortParams): Opening {
  if (entryType === 'recall') return {templateId, reportId}
  const {calenderuserId: userId, calenderUserName: userName, calenderAvatar: avatar} = proposed
  const [person] = userId ? peopleIn('reportStaff', [{userId, userName, avatar}]) : []
  return {templateId, day, proposed: person}
}

/** Writes a report on a template, or changes one that was recalled. It is kept as a draft until it is sent. */
export function ReportSort() {
  const params = useReportParams<'ReportSort'>()
  const navigation = useReportNavigation()
  const page = usePage()
  const pickTemplate = useTemplateSheet()
  // Asked for ahead, so that the sheet shows them at once.
  useTemplateAnswer('writer')
  const isFromCalendar = Boolean(params.h5Type)
  const [draft, setDraft] = useState<Draft>()
  const kept = useRef<Draft>(undefined)

  /** Once for each draft, whichever way the user leaves it. */
  function keep(): void {
    if (draft && kept.current !== draft) void leaveDraft(draft)
    kept.current = draft
  }
  function open(opening: Opening): void {
    keep()
    kept.current = undefined
    setDraft(openDraft(opening))
  }
  const isAskedFor = Boolean(params.templateId || params.reportId)
  const login = useLogin(() => isAskedFor && open(openingOf(params)))
  /** The host hasn't said what to write. */
  const mayChoose = login === 'in' && !isAskedFor
  const gone = useEffectEvent(keep)
  useEffect(() => () => gone(), [])
  const back = useBack(() => {
    keep()
    return true
  })
  const leave = useLeave()

  async function changeTemplate(): Promise<void> {
    const template = await pickTemplate()
    if (template) open(openingOf({...params, entryType: '', templateId: template.templateId}))
  }
  /** A recalled report can't be written on once it is sent. */
  function beginAnew(): void {
    const opening = openingOf(params)
    if (opening.reportId === undefined) open(opening)
    else navigation.replace('ReportDetail', {title: 'mine', reportTypeId: opening.reportId})
  }
  /** A feed turns to the user's own reports by itself. */
  function sent(): void {
    const hasFeed = navigation.getState().routes.some(({name}) => name === 'Home')
    if (hasFeed && !isFromCalendar) navigation.popTo('Home')
    // The host would close the page that lies above, from which it was sent.
    else if (frontPage()?.id !== page.id && !navigation.canGoBack()) beginAnew()
    else leave()
  }

  return (
    <AboveKeyboard style={styles.screen}>
      {draft ? (
        <DraftPage key={draft.key} draft={draft} quiet={isFromCalendar} back={back} changeTemplate={changeTemplate} sent={sent} />
      ) : (
        <>
          <TitleBar title={mayChoose ? '写汇报' : ''} back={back} onPressTitle={changeTemplate} />
          <Blank waits={!mayChoose} text="点击标题选择汇报模板" />
        </>
      )}
    </AboveKeyboard>
  )
}

type PageProps = {draft: Draft; quiet: boolean; back: () => void; changeTemplate: () => void; sent: () => void}

function DraftPage({draft, quiet, back, changeTemplate, sent}: PageProps) {
  const confirm = useConfirm()
  const {state, failure, name, savedAt, submitting} = useDraft(draft, now => now)
  const [places] = useState(createPlaces)

  // It may also have been sent by the page that was left before this one.
  const end = useEffectEvent(sent)
  useEffect(() => {
    if (state === 'sent') end()
  }, [state])

  async function submit(): Promise<void> {
    const outcome = await draft.submit(quiet)
    if (!outcome) return
    const {messages} = outcome
    // Of a report that was left, be it for another template, the user hears by its name.
    if (!outcome.sent && draft.pages === 0) {
      const end = messages.length > 0 ? '尚未提交，再次打开可继续填写' : '未收到提交结果，可再次打开并提交，不会重复'
      return overlays.toast([`“${name}”${end}`, ...messages].join('\n'), {long: true})
    }
    if (messages.length > 0) overlays.toast(messages.join('\n'), {long: !outcome.sent, outlives: outcome.sent})
    if (outcome.sent) return
    const form = draft.form.now()
    const wrong = firstFault(reportRules, form) ?? firstLoss(form)
    if (wrong) places.show(wrong.id)
    else if (draft.store.getState().recipients.length === 0) places.show(toWhom)
  }
  const clear = async () => (await confirm('是否清空当前内容')) && draft.clear()

  return (
    <>
      {/* Where this template can't be loaded, another one may. */}
      <TitleBar title={state === 'failed' ? '写汇报' : name} back={back} onPressTitle={changeTemplate} />
      <Text style={styles.saved}>{savedAt && `草稿，上次保存时间: ${savedAt}`}</Text>
      {state === 'ready' || state === 'sent' ? (
        <>
          <ReportForm draft={draft} places={places} />
          <FootButton text="提交" busy={submitting} onPress={submit} lesser={{text: '清空', onPress: clear}} />
        </>
      ) : (
        <Blank waits={state === 'loading'} failed={failure} again={draft.load} />
      )}
    </>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.reports},
  // It has its place from the start: the page mustn't move under somebody who writes.
  saved: {
    height: scaleSize(36),
    paddingHorizontal: scaleSize(32),
    fontSize: scaleSize(24),
    lineHeight: scaleSize(36),
    color: colours.content,
  },
})
