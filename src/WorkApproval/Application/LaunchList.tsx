import {useState} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {useBack} from '../../hostpage/hooks'
import {useStripColours} from '../../hostpage/strips'
import {useAnswer} from '../../http/useAnswer'
import {TitleBar} from '../../office/TitleBar'
import {createQueue} from '../../tasks/queue'
import {useOnce} from '../../tasks/useOnce'
import {isWebPage, queryValue} from '../../text/addresses'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {icons} from '../../ui/icons'
import {useOverlays} from '../../ui/overlays/overlays'
import {useWaiting} from '../../ui/overlays/waiting'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ApprovalApi} from '../api'
import {useApprovalNavigation} from '../navigation'
import {useOpenWithTicket} from '../openWithTicket'
import {ApprovalSessionStore} from '../session'
import {webFormOf} from '../webForm'
import {knownCatalogue, loadCatalogue, moved, type ApprovalTemplateEntry, type ApprovalTemplateGroup} from './catalogue'
import {LaunchTemplateGrid} from './LaunchTemplateGrid'

const ground = colours.approvals

/** Where the user chooses what to apply for. The first group is his own, and arranged by him. */
export function LaunchList() {
  const navigation = useApprovalNavigation()
  const {toast} = useOverlays()
  const openWithTicket = useOpenWithTicket()
  const waitFor = useWaiting()
  useStripColours(ground, ground)
  const catalogue = useAnswer<ApprovalTemplateGroup[]>(['catalogue'], loadCatalogue, {known: knownCatalogue})
  const {data: served, blank, refetch} = catalogue
  const company = ApprovalSessionStore.useSession(({userInfo}) => userInfo.companyId)
  /** as the user has arranged them since they came; another company has other templates, and its own first group */
  const [arranged, setArranged] = useState<{company: string; groups: ApprovalTemplateGroup[]}>()
  const [isEditing, setEditing] = useState(false)
  const [inTurn] = useState(createQueue)
  const [folded, setFolded] = useState<readonly number[]>([])
  const changed = arranged?.company === company ? arranged.groups : undefined
  const groups = changed ?? served ?? []

  /** The user's group is saved whole. As the phone has kept it, it may lack what was arranged elsewhere since. */
  const [edit] = useOnce(async () => {
    const isOld = !catalogue.isFetchedAfterMount || catalogue.isError
    if (isOld && (await waitFor(refetch({cancelRefetch: false}))).isError) return
    setEditing(true)
  })

  /** What fails leaves the groups as they were arranged, and so does an answer to what was arranged before. */
  async function finish(): Promise<void> {
    setEditing(false)
    const templateIds = groups[0]?.templateList.map(({templateId}) => templateId) ?? []
    if (!(await inTurn(() => ApprovalApi.moveToUsualTemplate({companyId: company, templateIds}))).done) return
    if ((await refetch()).isError) return
    setArranged(now => (now === arranged ? undefined : now))
    setFolded([])
  }

  /** What he has arranged by then is what he wants there. */
  const back = useBack(() => {
    if (isEditing && changed) void finish()
    return true
  })

  const [open] = useOnce(async ({templateId, templateName: title, h5Url, custModelType, apprevalId}: ApprovalTemplateEntry) => {
    const page = webFormOf({custModelType, h5Url, templateId, apprevalId})
    const clientId = queryValue(h5Url, 'clientId')
    if (!page) return navigation.navigate('LaunchDetails', {templateId, apprevalId})
    if (h5Url && !clientId) return toast('当前没有clientId')
    return waitFor(openWithTicket(isWebPage(h5Url) ? h5Url : page, {title, clientId}))
  })

  return (
    <View style={styles.screen}>
      <TitleBar title="发起审批" background={ground} back={back} />
      {groups.length === 0 ? (
        <Blank {...blank} />
      ) : (
        <ScrollView contentContainerStyle={styles.content}>
          {groups.map(({templateGroupName: name, templateList}, at) => {
            const isOwn = at === 0
            const isFolded = folded.includes(at)
            if (!isOwn && templateList.length === 0) return null
            return (
              <View key={at} style={styles.group}>
                <View style={styles.head}>
                  <Text style={styles.name}>{name}</Text>
                  {isOwn && isEditing && (
                    <Pressable hitSlop={12} onPress={() => void finish()}>
                      <Text style={styles.done}>完成</Text>
                    </Pressable>
                  )}
                  {!isOwn && (
                    <Pressable
                      accessibilityLabel={`${isFolded ? '展开' : '收起'}${name}`}
                      hitSlop={12}
                      onPress={() => setFolded(isFolded ? folded.filter(other => other !== at) : [...folded, at])}>
                      <Image source={isFolded ? icons.unfold : icons.fold} style={styles.fold} />
                    </Pressable>
                  )}
                </View>
                {!isFolded && (
                  <LaunchTemplateGrid
                    templates={templateList}
                    badge={isEditing ? (isOwn ? 'remove' : 'add') : undefined}
                    edit={isOwn && !isEditing ? edit : undefined}
                    onPress={entry =>
                      isEditing ? setArranged({company, groups: moved(groups, served ?? [], at, entry)}) : open(entry)
                    }
                  />
                )}
              </View>
            )
          })}
        </ScrollView>
      )}
    </View>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: ground},
  content: {gap: scaleSize(24), padding: scaleSize(24), paddingBottom: scaleSize(60)},
  group: {padding: scaleSize(28), borderRadius: scaleSize(20), backgroundColor: colours.white},
  head: {minHeight: scaleSize(44), flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  name: {flexShrink: 1, fontSize: scaleSize(30), fontWeight: 'bold', color: colours.title},
  done: {fontSize: scaleSize(28), color: colours.main},
  fold: {width: scaleSize(40), height: scaleSize(40)},
})
