import {useEffect, useEffectEvent, useState} from 'react'
import {Image, StyleSheet, View} from 'react-native'
import {useAppEvent} from '../../hostpage/appEvents'
import {useBack, useLogin} from '../../hostpage/hooks'
import {TitleBar} from '../../office/TitleBar'
import {useOnce} from '../../tasks/useOnce'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {usePager, type Pager} from '../../ui/lists/pager'
import {useConfirm} from '../../ui/overlays/drawers'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ReportImages} from '../Assets/images'
import {useTemplateAnswer, useTemplateSheet} from '../Components/templates'
import type {ReportLaunch} from '../login'
import {useOpenPage} from '../openPage'
import {may} from '../Reading/actions'
import {ReportRows} from '../Reading/ReportRows'
import {Reports} from '../Reading/reports'
import {useReportActions} from '../Reading/useReportActions'
import type {Id} from '../records'
import {ReportSessionStore} from '../session'
import {createFeed, useFeed} from './feed'
import {FeedHeader} from './FeedHeader'
import type {Tab} from './filter'
import {askLinksAgain, linkIcons, useLinks, useOpenLink} from './links'
import {useFilterSheet} from './ReportFilterModal'

/** Where the reports begin. */
export const ReportHome = () => <ReportFeed />

/** Where the reports begin in the host's channel, which opens each page itself. */
export const HomeChannel = () => <ReportFeed isChannel />

const tabs: Tab[] = ['other', 'mine']
/** what the host is told where the number of reports isn't known */
const unknownTotal = 10_000

function ReportFeed({isChannel = false}: {isChannel?: boolean}) {
  const [feed] = useState(() => createFeed(isChannel))
  const {tab, filters, settled} = useFeed(feed)
  const channel = ReportSessionStore.useSession(now => now.channel)
  const [seen, setSeen] = useState<readonly Tab[]>([tab])
  if (!seen.includes(tab)) setSeen([...seen, tab])
  const back = useBack()
  const open = useOpenPage()
  const confirm = useConfirm()
  const {run} = useReportActions()
  const openFilter = useFilterSheet()
  const pickTemplate = useTemplateSheet()
  // Asked for ahead, so that the sheet shows them at once.
  useTemplateAnswer('writer', settled)

  const login = useLogin<ReportLaunch>(({writeFlag, token, ticket, channel: given}) => {
    feed.begin()
    // In its channel the host asks for the templates only where it brings both a token and a ticket.
    if (writeFlag && (!given || (token && ticket))) void write()
  })
  useAppEvent('EventSaveAppType', askLinksAgain)
  useAppEvent('EventSortType', feed.showSent)
  useAppEvent('reportSentQuietly', feed.takeSent)
  useAppEvent('allReportsRead', feed.takeAllRead)
  useAppEvent<{refresh?: boolean}>('EventDetailType', ({refresh}) => refresh && feed.renew())

  async function write(): Promise<void> {
    feed.settle()
    const template = await pickTemplate()
    if (template) open('ReportSort', {templateId: template.templateId})
  }
  async function narrow(): Promise<void> {
    const chosen = await openFilter(tab, filters[tab])
    if (chosen) feed.filter(tab, chosen)
  }
  const [readAll] = useOnce(async () => {
    if (await confirm('确定将所有汇报设置为已读吗')) await run(feed.readAll())
  })
  function openReport(id: Id, at: 'top' | 'comments'): void {
    const report = Reports.get(id)
    if (!report) return
    const {placeOf, total} = feed.lists[tab]
    if (tab === 'other') Reports.patch(id, {isOpened: true})
    feed.keepChoice()
    if (may.change(report, tab)) {
      return open('ReportSort', {templateId: String(report.templateId), reportId: id, entryType: 'recall'})
    }
    open('ReportDetail', {
      title: tab,
      reportTypeId: id,
      fromType: at === 'comments' ? 1 : 2,
      // Only a page that the host opens can be turned over to the next report.
      ...(channel && {goDetailIndex: placeOf(id), reportTotal: total() || (tab === 'other' ? unknownTotal : 0)}),
    })
  }

  // Until the host has launched it, a page in its channel has no title.
  const hasTitle = isChannel && login === 'waiting' ? false : channel !== '1'
  return (
    <View style={styles.screen}>
      {hasTitle && <TitleBar title="工作汇报" background={ground} back={back} />}
      <LinkRow pager={feed.lists[tab].pager} />
      {login === 'failed' ? (
        <Blank />
      ) : (
        <View style={styles.lists}>
          {tabs
            .filter(one => seen.includes(one))
            .map(one => (
              <View key={one} aria-hidden={one !== tab} style={[styles.list, one !== tab && styles.hidden]}>
                <ReportRows
                  list={feed.lists[one]}
                  kind={one}
                  open={openReport}
                  header={<FeedHeader feed={feed} tab={one} hasSearch={!isChannel} openFilter={narrow} readAll={readAll} />}
                />
              </View>
            ))}
          <Pressable accessibilityLabel="写汇报" style={styles.write} onPress={write}>
            <Image source={ReportImages.Common.btn_write_hb} style={styles.writeIcon} />
          </Pressable>
        </View>
      )}
    </View>
  )
}

/**
 * The ways to other pages that the user has chosen. They have their place from the start, so that nothing moves under
 * the finger. Where there are none, pulling the list down asks again.
 */
function LinkRow({pager}: {pager: Pager}) {
  const {data, isPending, refetch} = useLinks()
  const {refreshing} = usePager(pager)
  const open = useOpenLink()
  const links = data?.inUsedList ?? []
  const hasNone = links.length === 0 && !isPending
  const pulled = useEffectEvent(() => hasNone && void refetch())
  useEffect(() => {
    if (refreshing) pulled()
  }, [refreshing])
  if (hasNone) return null
  return (
    <View style={styles.links}>
      {isPending && (
        <View style={styles.link}>
          <View style={styles.linkIcon} />
          <Text style={styles.linkName}> </Text>
        </View>
      )}
      {links.map(link => {
        const icon = linkIcons[link.appPath]
        return (
          <Pressable key={link.appPath} accessibilityLabel={link.appName} style={styles.link} onPress={() => open(link)}>
            {icon && <Image source={icon} style={styles.linkIcon} />}
            {icon && (
              <Text style={styles.linkName} numberOfLines={1}>
                {link.appName}
              </Text>
            )}
          </Pressable>
        )
      })}
    </View>
  )
}

const {scaleSize} = officeDesign
const ground = colours.reports

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: ground},
  links: {flexDirection: 'row', paddingVertical: scaleSize(24), backgroundColor: colours.white},
  link: {flex: 1, alignItems: 'center', gap: scaleSize(10)},
  linkIcon: {width: scaleSize(72), height: scaleSize(72)},
  linkName: {fontSize: scaleSize(24), color: colours.tool},
  lists: {flex: 1},
  list: {...StyleSheet.absoluteFill},
  hidden: {opacity: 0, pointerEvents: 'none'},
  write: {position: 'absolute', right: scaleSize(24), bottom: scaleSize(60)},
  writeIcon: {width: scaleSize(112), height: scaleSize(112)},
})
