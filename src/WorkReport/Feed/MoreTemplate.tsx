import {useEffect, useState, type ReactNode} from 'react'
import {Image, ScrollView, StyleSheet, View} from 'react-native'
import {AppEvents} from '../../hostpage/appEvents'
import {useBack, useLeave, useLogin} from '../../hostpage/hooks'
import {TitleBar} from '../../office/TitleBar'
import {WordButton} from '../../office/WordButton'
import {useOnce} from '../../tasks/useOnce'
import {Blank} from '../../ui/Blank'
import {colours} from '../../ui/colours'
import {Arrange} from '../../ui/lists/Arrange'
import {useOverlays} from '../../ui/overlays/overlays'
import {useCover} from '../../ui/overlays/waiting'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ReportApi} from '../api'
import {ReportImages} from '../Assets/images'
import type {Link, Links} from '../records'
import {ReportSessionStore} from '../session'
import {askLinksAgain, linkIcons, useLinks} from './links'

const {Common} = ReportImages
const mostShown = 4
/** Which links stand over the feed, and in which order. */
export function MoreTemplate() {
  const {toast} = useOverlays()
  const cover = useCover()
  const {data, blank} = useLinks()
  const company = ReportSessionStore.useSession(({userInfo}) => userInfo.companyId)
  /** as the user has arranged them; another company has other links */
  const [edited, setEdited] = useState<{company: string; links: Links}>()
  const [holding, setHolding] = useState(false)
  const leave = useLeave()
  const login = useLogin()
  useEffect(() => {
    if (login === 'failed') toast('token失效，请重新登录')
  }, [login, toast])
  const links = edited?.company === company ? edited.links : data
  const {inUsedList: shown = [], unUsedList: hidden = []} = links ?? {}
  // Links that the app has no picture for are kept, but can't be chosen.
  const choices = hidden.filter(({appPath}) => linkIcons[appPath])

  const edit = (next: Links) => setEdited({company, links: next})
  const hide = (link: Link) => edit({inUsedList: shown.filter(one => one !== link), unUsedList: [link, ...hidden]})
  function show(link: Link): void {
    if (shown.length >= mostShown) toast(`显示的应用不能超过${mostShown}个`)
    else edit({inUsedList: [...shown, link], unUsedList: hidden.filter(one => one !== link)})
  }
  const [save] = useOnce(async () => {
    // Without the lists from the server there is nothing to keep.
    if (!links) return
    const reply = await cover(ReportApi.updateUserMsgConfig({userId: ReportSessionStore.userInfo.userId, ...links}))
    if (reply.done) {
      AppEvents.$emit('EventSaveAppType', {})
      leave()
    } else if (reply.message) toast(reply.message)
    // It may have come through though nothing came back.
    else if (reply.lost) askLinksAgain()
  })

  return (
    <View style={styles.screen}>
      <TitleBar
        title="编辑应用"
        background={ground}
        back={useBack()}
        tabBarExtraContent={links && <WordButton text="确定" onPress={save} />}
      />
      {links ? (
        <ScrollView scrollEnabled={!holding}>
          <Heading title="显示的应用" count={shown.length} />
          <Text style={styles.hint}>设置后显示在首页,长按拖动修改排序</Text>
          <Arrange
            items={shown}
            keyOf={({appPath}) => appPath}
            height={rowHeight}
            change={inUsedList => edit({inUsedList: [...inUsedList], unUsedList: hidden})}
            hold={setHolding}
            draw={link => (
              <Row link={link} deed="移除" picture={Common.ic_delete_list} onPress={() => hide(link)}>
                <Image source={Common.ic_list_td} style={styles.icon} />
              </Row>
            )}
          />
          <Heading title="不显示的应用" count={choices.length} />
          <Arrange
            items={choices}
            keyOf={({appPath}) => appPath}
            height={rowHeight}
            change={unUsedList =>
              edit({inUsedList: shown, unUsedList: [...unUsedList, ...hidden.filter(one => !choices.includes(one))]})
            }
            hold={setHolding}
            draw={link => <Row link={link} deed="添加" picture={Common.ic_add_list} onPress={() => show(link)} />}
          />
        </ScrollView>
      ) : (
        <Blank {...blank} />
      )}
    </View>
  )
}

const Heading = ({title, count}: {title: string; count: number}) => (
  <Text style={styles.heading}>
    {title} <Text style={styles.count}>{count}</Text>
  </Text>
)

type RowProps = {link: Link; deed: string; picture: typeof Common.ic_add_list; onPress: () => void; children?: ReactNode}

/** A link. One of a kind that the app has no picture for shows nothing. */
function Row({link: {appPath, appName}, deed, picture, onPress, children}: RowProps) {
  const icon = linkIcons[appPath]
  return (
    <View style={styles.row}>
      {icon && (
        <>
          <Pressable repeats accessibilityLabel={`${deed}${appName}`} hitSlop={12} onPress={onPress}>
            <Image source={picture} style={styles.icon} />
          </Pressable>
          <Image source={icon} style={styles.picture} />
          <Text style={styles.name} numberOfLines={1}>
            {appName}
          </Text>
        </>
      )}
      <View style={styles.end}>{children}</View>
    </View>
  )
}

const {scaleSize} = officeDesign
const ground = colours.reports
const rowHeight = 48

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: ground},
  heading: {
    paddingTop: scaleSize(32),
    paddingHorizontal: scaleSize(32),
    paddingBottom: scaleSize(12),
    fontSize: scaleSize(30),
    fontWeight: 'bold',
    color: colours.title,
  },
  count: {fontWeight: 'normal', color: colours.content},
  hint: {paddingHorizontal: scaleSize(32), paddingBottom: scaleSize(16), fontSize: scaleSize(24), color: colours.content},
  row: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(20),
    paddingHorizontal: scaleSize(32),
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colours.line,
    backgroundColor: colours.white,
  },
  icon: {width: scaleSize(40), height: scaleSize(40)},
  picture: {width: scaleSize(52), height: scaleSize(52)},
  name: {flexShrink: 1, fontSize: scaleSize(30), color: colours.title},
  end: {marginLeft: 'auto'},
})
