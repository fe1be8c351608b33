import type {ReactElement} from 'react'
import {ScrollView, StyleSheet} from 'react-native'
import {useViewer} from '../../files/viewer'
import {Blank} from '../../ui/Blank'
import {NoRows, PagedList} from '../../ui/lists/PagedList'
import {usePager} from '../../ui/lists/pager'
import {Refresh} from '../../ui/lists/Refresh'
import {officeDesign} from '../../ui/scale'
import {ReportSessionStore} from '../session'
import {toggleLike} from './actions'
import {ReportCard, type CardDeeds} from './ReportCard'
import {useReportIds, type ReportList} from './reportList'
import {useCardMenu, useReportActions} from './useReportActions'

type Props = {
  list: ReportList
  /** what the cards are like */
  kind: 'other' | 'mine' | 'person'
  open: CardDeeds['open']
  /** scrolls with the cards */
  header?: ReactElement
}

/** The cards of a list of reports. */
export function ReportRows({list, kind, open, header}: Props) {
  const ids = useReportIds(list)
  const {refreshing} = usePager(list.pager)
  const showPictures = useViewer()
  const {share, tell} = useReportActions()
  const more = useCardMenu(kind === 'mine' ? 'mine' : 'other')

  const deeds: CardDeeds = {
    open,
    share: id => share(id, kind !== 'person' && !!ReportSessionStore.channel),
    more,
    showPictures,
    like: async id => tell(await toggleLike(id)),
  }

  const empty = <Blank />
  // A list is costly to set up. What stands over it shows without waiting for that, or for the rows.
  if (ids.length === 0) {
    return (
      <ScrollView refreshControl={<Refresh refreshing={refreshing} onRefresh={() => void list.pager.pull()} />}>
        {header}
        <NoRows pager={list.pager} empty={empty} />
      </ScrollView>
    )
  }
  return (
    <PagedList
      pager={list.pager}
      rows={ids}
      keyOf={String}
      draw={id => <ReportCard id={id} list={kind} deeds={deeds} />}
      ListHeaderComponent={header}
      empty={empty}
      endText="没有更多数据了..."
      onEndReachedThreshold={0.05}
      initialNumToRender={3}
      contentContainerStyle={styles.rows}
    />
  )
}

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  rows: {paddingBottom: scaleSize(160)},
})
