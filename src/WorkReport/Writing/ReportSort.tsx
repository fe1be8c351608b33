import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {Keyboard, StyleSheet, View} from 'react-native'
import {useBack, useLeave, useLogin, usePage} from '../../hostpage/page'
import {FootButton} from '../../office/FootButton'
import {NoData} from '../../office/NoData'
import {TitleBar} from '../../office/TitleBar'
import {createPlaces} from '../../form/places'
import {firstFault} from '../../form/state'
import {peopleIn} from '../../people/person'
import {colours} from '../../ui/colours'
import {useConfirm} from '../../ui/drawers'
import {icons} from '../../ui/icons'
import {AboveKeyboard} from '../../ui/keyboard'
import {overlays} from '../../ui/overlays'
import {frontPage} from '../../ui/pages'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {useReportNavigation, useReportParams, type ReportSortParams} from '../navigation'
import {useTemplateSheet} from '../templates'
import {leaveDraft, openDraft, useDraft, type Draft, type Opening} from './draft'
import {reportRules} from './fields'
import {ReportForm} from './ReportForm'

/** What a page is opened for. */
function openingOf({templateId, entryType, reportId, h5Type, reportDate, ...proposed}: ReportSortParams): Opening {
  if (entryType === 'recall') return {templateId, reportId}
  const {calenderuserId: userId, calenderUserName: userName, calenderAvatar: avatar} = proposed
  const [person] = userId ? peopleIn('reportStaff', [{userId, userName, avatar}]) : []
  return {templateId, ...(h5Type && {day: reportDate, proposed: person, quiet: true})}
}

/** Writes a report on a template, or changes one that was recalled. It is kept as a draft until it is sent. */
export function ReportSort() {
  const params = useReportParams<'ReportSort'>()
  const navigation = useReportNavigation()
  const page = usePage()
  const pickTemplate = useTemplateSheet()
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
  /** A feed turns to the user's own reports by itself. */
  function sent(): void {
    const hasFeed = navigation.getState().routes.some(({name}) => name === 'Home')
    if (hasFeed && !params.h5Type) navigation.popTo('Home')
    // The host would close the page that lies above, from which it was sent.
    else if (frontPage()?.id !== page.id && !navigation.canGoBack()) open(openingOf(params))
    else leave()
  }

  return (
    <AboveKeyboard style={styles.screen}>
      {draft ? (
        <DraftPage key={draft.key} draft={draft} back={back} changeTemplate={changeTemplate} sent={sent} />
      ) : (
        <>
          <TitleBar title="" icon={icons.back} onPress={back} />
          <NoData needLoading={login !== 'failed' && isAskedFor} failed={login === 'failed'} />
        </>
      )}
    </AboveKeyboard>
  )
}

type PageProps = {draft: Draft; back: () => void; changeTemplate: () => void; sent: () => void}

function DraftPage({draft, back, changeTemplate, sent}: PageProps) {
  const confirm = useConfirm()
  const {state, name, savedAt, submitting, sending} = useDraft(draft, now => now)
  const [places] = useState(createPlaces)

  // It may also have been sent by the page that was left before this one.
  const end = useEffectEvent(sent)
  useEffect(() => {
    if (state === 'sent') end()
  }, [state])

  useEffect(() => {
    if (sending) Keyboard.dismiss()
  }, [sending])

  async function submit(): Promise<void> {
    const outcome = await draft.submit()
    if (!outcome) return
    // The user may have left the page meanwhile.
    if (outcome.messages.length > 0) overlays.toast(outcome.messages.join('\n'), {outlives: outcome.sent})
    const wrong = outcome.sent ? undefined : firstFault(reportRules, draft.form.now())
    if (wrong) places.show(wrong.id)
  }
  const clear = async () => (await confirm('是否清空当前内容')) && draft.clear()

  return (
    <>
      <TitleBar title={name} icon={icons.back} onPress={back} onPressTitle={changeTemplate} />
      <Text style={styles.saved}>{savedAt && `草稿，上次保存时间: ${savedAt}`}</Text>
      {state === 'ready' || state === 'sent' ? (
        <>
          <View style={[styles.form, sending && styles.still]}>
            <ReportForm draft={draft} places={places} />
          </View>
          <FootButton text="提交" busy={submitting} onPress={submit} lesser={{text: '清空', onPress: clear}} />
        </>
      ) : (
        <NoData needLoading={state === 'loading'} failed again={draft.load} />
      )}
    </>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: '#F7F8FA'},
  // It has its place from the start: the page mustn't move under somebody who writes.
  saved: {
    height: scaleSize(36),
    paddingHorizontal: scaleSize(32),
    fontSize: scaleSize(24),
    lineHeight: scaleSize(36),
    color: colours.tips,
  },
  form: {flex: 1},
  still: {pointerEvents: 'none'},
})
