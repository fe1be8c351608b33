import type {ReactElement} from 'react'
import {StyleSheet} from 'react-native'
import {useViewer} from '../../files/viewer'
import {Loading, NoData} from '../../office/NoData'
import {useOverlays} from '../../ui/overlays'
import {PagedList} from '../../ui/PagedList'
import {officeDesign} from '../../ui/scale'
import type {Id} from '../records'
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
  const {toast} = useOverlays()
  const showPictures = useViewer()
  const {share} = useReportActions()
  const more = useCardMenu(kind === 'mine' ? 'mine' : 'other')

  const deeds: CardDeeds = {
    open,
    share: id => share(id, kind !== 'person' && !!ReportSessionStore.channel),
    more,
    showPictures,
    async like(id: Id) {
      const outcome = await toggleLike(id)
      if (outcome?.done && outcome.message) toast(outcome.message)
    },
  }

  return (
    <PagedList
      pager={list.pager}
      rows={ids}
      keyOf={String}
      draw={id => <ReportCard id={id} list={kind} deeds={deeds} />}
      extraData={kind}
      ListHeaderComponent={header}
      empty={<NoData needLoading={false} />}
      failed={<NoData needLoading={false} failed again={() => void list.pager.first()} />}
      endText="没有更多数据了..."
      waiting={<Loading />}
      onEndReachedThreshold={0.05}
      contentContainerStyle={styles.rows}
    />
  )
}

const styles = StyleSheet.create({rows: {paddingBottom: officeDesign.scaleSize(160)}})
