import type {ReactElement} from 'react'
import {StyleSheet} from 'react-native'
import {useViewer} from '../../files/viewer'
import {Blank} from '../../ui/Blank'
import {PagedList} from '../../ui/lists/PagedList'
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

  return (
    <PagedList
      pager={list.pager}
      rows={ids}
      keyOf={String}
      draw={id => <ReportCard id={id} list={kind} deeds={deeds} />}
      ListHeaderComponent={header}
      empty={<Blank />}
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
