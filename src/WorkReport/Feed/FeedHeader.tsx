import {Image, StyleSheet, View} from 'react-native'
import {colours} from '../../ui/colours'
import {Pressable} from '../../ui/Press'
import {officeDesign} from '../../ui/scale'
import {Text} from '../../ui/Text'
import {ReportImages} from '../Assets/images'
import {useOpenPage} from '../openPage'
import {useFeed, type Feed} from './feed'
import {chipText, type Tab} from './filter'

type Props = {
  feed: Feed
  /** whose list it stands over */
  tab: Tab
  hasSearch: boolean
  openFilter: () => void
  readAll: () => void
}

const names: [Tab, string][] = [
  ['other', '他人汇报'],
  ['mine', '我的汇报'],
]
const {Common} = ReportImages

/** Stands over the reports: search and filter, the tabs, and what the list is narrowed to. */
export function FeedHeader({feed, tab, hasSearch, openFilter, readAll}: Props) {
  const {readState, filters} = useFeed(feed)
  const open = useOpenPage()
  const filter = filters[tab]

  const filterButton = (
    <Pressable hitSlop={8} style={styles.filter} onPress={openFilter}>
      <Text style={styles.filterText}>筛选</Text>
      <Image source={Common.ic_shaixuan} style={styles.icon} />
    </Pressable>
  )
  const switches = tab === 'other' && (
    <View style={styles.switches}>
      <Switch name="只看未读" on={!!readState} onPress={feed.toggleUnread} />
      <Switch name="一键已读" onPress={readAll} />
    </View>
  )

  return (
    <View>
      {hasSearch && (
        <View style={styles.line}>
          <Pressable
            accessibilityRole="search"
            accessibilityLabel="搜索"
            style={styles.search}
            onPress={() => open('SearchPage')}>
            <Image source={Common.search_gray} style={styles.icon} />
            <Text style={styles.hint}>搜索</Text>
          </Pressable>
          {filterButton}
        </View>
      )}
      <View style={styles.line}>
        <View style={styles.tabs} accessibilityRole="tablist">
          {names.map(([one, name]) => {
            const selected = one === tab
            return (
              <Pressable
                key={one}
                accessibilityRole="tab"
                accessibilityState={{selected}}
                hitSlop={8}
                onPress={() => feed.show(one)}>
                <Text style={[styles.tab, selected && styles.selected]}>{name}</Text>
                <View style={[styles.mark, selected && styles.selectedMark]} />
              </Pressable>
            )
          })}
        </View>
        {hasSearch ? switches : filterButton}
      </View>
      {!hasSearch && switches && <View style={styles.line}>{switches}</View>}
      {filter && (
        <View style={styles.chip}>
          <Text style={styles.chipText} numberOfLines={1}>
            {chipText(filter)}
          </Text>
          <Pressable accessibilityLabel="清除筛选" hitSlop={12} onPress={() => feed.filter(tab)}>
            <Image source={Common.search_delete_grey} style={styles.icon} />
          </Pressable>
        </View>
      )}
    </View>
  )
}

type SwitchProps = {name: string; on?: boolean; onPress: () => void}

const Switch = ({name, on, onPress}: SwitchProps) => (
  <Pressable
    accessibilityRole={on === undefined ? 'button' : 'switch'}
    accessibilityState={{checked: on}}
    hitSlop={8}
    style={[styles.switch, on && styles.switchOn]}
    onPress={onPress}>
    <Text style={[styles.switchText, on && styles.switchTextOn]}>{name}</Text>
  </Pressable>
)

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: scaleSize(20),
    paddingTop: scaleSize(20),
    paddingHorizontal: scaleSize(24),
  },
  search: {
    flex: 1,
    height: scaleSize(68),
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(12),
    paddingHorizontal: scaleSize(24),
    borderRadius: scaleSize(34),
    backgroundColor: colours.white,
  },
  hint: {fontSize: scaleSize(28), color: colours.tips},
  icon: {width: scaleSize(36), height: scaleSize(36)},
  filter: {flexDirection: 'row', alignItems: 'center', gap: scaleSize(6)},
  filterText: {fontSize: scaleSize(28), color: colours.tool},
  tabs: {flexDirection: 'row', alignItems: 'flex-end', gap: scaleSize(36)},
  tab: {height: scaleSize(52), lineHeight: scaleSize(52), fontSize: scaleSize(28), color: colours.tips},
  selected: {fontSize: scaleSize(34), fontWeight: 'bold', color: colours.title},
  mark: {width: scaleSize(36), height: scaleSize(6), alignSelf: 'center', borderRadius: scaleSize(3)},
  selectedMark: {backgroundColor: colours.main},
  switches: {flexDirection: 'row', gap: scaleSize(16)},
  switch: {
    height: scaleSize(48),
    justifyContent: 'center',
    paddingHorizontal: scaleSize(16),
    borderWidth: 1,
    borderColor: colours.tips,
    borderRadius: scaleSize(24),
  },
  switchOn: {borderColor: colours.main},
  switchText: {fontSize: scaleSize(24), color: colours.quiet},
  switchTextOn: {color: colours.main},
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: scaleSize(12),
    marginTop: scaleSize(20),
    marginHorizontal: scaleSize(24),
    paddingVertical: scaleSize(14),
    paddingHorizontal: scaleSize(20),
    borderRadius: scaleSize(10),
    backgroundColor: colours.filterGround,
  },
  chipText: {flex: 1, fontSize: scaleSize(26), color: colours.filter},
})
