import {useState, type ReactNode} from 'react'
import {Image, StyleSheet, View, type ImageSourcePropType} from 'react-native'
import {TitleBar} from '../../office/TitleBar'
import {colours} from '../../ui/colours'
import {useDrawer} from '../../ui/overlays/drawers'
import {Backdrop} from '../../ui/pictures/Backdrop'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ApprovalImages} from '../Assets/images'
import {useApprovalNavigation} from '../navigation'
import type {ListScreen} from '../records'
import {useApprovalList, type ApprovalList} from './approvalList'
import {ApprovalRankModal} from './ApprovalRankModal'
import {ApprovalSizerModal, useBusinessLines} from './ApprovalSizerModal'

type Props = {
  title: string
  source: ListScreen
  /** the list that is searched, sorted and filtered */
  list: ApprovalList
  /** whether the old rows go as soon as something else is asked for */
  empties: boolean
  deleteIcon?: ImageSourcePropType
  goBack: () => void
  /** stands between title and search */
  head?: ReactNode
  children: ReactNode
}

const hint = '搜索编号/人员/审批内容'
/** makes what is 32 high as large as a thumb */
const thumb = {top: 6, bottom: 6}

/** The frame of every screen with approvals: title, search, sort and filter, and the lists below. */
export function ListFrame({title, source, list, empties, deleteIcon, goBack, head, children}: Props) {
  const {Common} = ApprovalImages
  const navigation = useApprovalNavigation()
  const {form, sort, filter, endsToday, rows} = useApprovalList(list)
  // Asked for once a list is there, so that they stand in the drawer when it opens.
  const [listed, setListed] = useState(false)
  if (rows.length > 0 && !listed) setListed(true)
  useBusinessLines(listed)
  const {keyWord} = form

  const search = () => navigation.navigate('SearchPage', {keyWord: keyWord || null, source})
  const openSort = useDrawer(close => (
    <ApprovalRankModal
      listType={list.kind}
      kept={sort}
      apply={next => list.apply({kind: 'sort', sort: next}, {empties})}
      close={close}
    />
  ))
  const openFilter = useDrawer(close => (
    <ApprovalSizerModal
      listType={list.kind}
      kept={filter && endsToday ? {...filter, endTime: ''} : filter}
      apply={next => list.apply({kind: 'filter', filter: next}, {empties})}
      close={close}
    />
  ))

  return (
    <View style={styles.screen}>
      <View>
        <Backdrop source={Common.backgroundTop} />
        <TitleBar title={title} back={goBack} />
        {head}
        <View style={styles.tools}>
          <View style={styles.box}>
            <Pressable accessibilityRole="search" accessibilityLabel="搜索" hitSlop={thumb} style={styles.word} onPress={search}>
              <Image source={Common.search_gray} style={styles.glass} />
              <Text style={[styles.hint, keyWord ? styles.keyword : undefined]} numberOfLines={1}>
                {keyWord || hint}
              </Text>
            </Pressable>
            {keyWord ? (
              <Pressable accessibilityLabel="清除关键词" hitSlop={10} style={styles.clear} onPress={list.clearKeyword}>
                <Image source={deleteIcon ?? Common.shouye_del} style={styles.glass} />
              </Pressable>
            ) : null}
          </View>
          <Tool name="排序" onPress={openSort} />
          <Tool name="筛选" onPress={openFilter} />
        </View>
      </View>
      {children}
    </View>
  )
}

function Tool({name, onPress}: {name: string; onPress: () => void}) {
  return (
    <Pressable hitSlop={thumb} style={styles.tool} onPress={onPress}>
      <Text style={styles.toolText}>{name}</Text>
      <Image source={ApprovalImages.Common.triangle_gray} style={styles.triangle} />
    </Pressable>
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  screen: {flex: 1, backgroundColor: colours.approvals},
  tools: {flexDirection: 'row', paddingHorizontal: scaleSize(24), paddingVertical: scaleSize(16), gap: scaleSize(16)},
  box: {
    flex: 1,
    height: scaleSize(64),
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: scaleSize(32),
    backgroundColor: colours.white,
  },
  word: {flex: 1, alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', paddingLeft: scaleSize(20)},
  clear: {paddingRight: scaleSize(20)},
  glass: {width: scaleSize(32), height: scaleSize(32)},
  hint: {flex: 1, marginHorizontal: scaleSize(12), fontSize: scaleSize(26), color: colours.quiet},
  keyword: {color: colours.chatTitle},
  tool: {
    height: scaleSize(64),
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: scaleSize(20),
    borderWidth: 1,
    borderColor: colours.border,
    borderRadius: scaleSize(32),
  },
  toolText: {fontSize: scaleSize(26), color: colours.tool},
  triangle: {width: scaleSize(16), height: scaleSize(16), marginLeft: scaleSize(6)},
})
