import {useState, type ReactElement} from 'react'
import {useBack, useLogin} from '../../hostpage/page'
import type {ListScreen} from '../navigation'
import type {ApprovalListType} from '../records'
import {createApprovalList, type ApprovalList, type ListRules} from './approvalList'
import {ownIds, yearForm, yearWithoutFilter, yearWithoutKeyword} from './forms'
import {ListFrame} from './ListFrame'
import {useReports, useSearched} from './reports'
import {tabPage} from './tabs'

const rules: ListRules = {fresh: yearForm, withoutFilter: yearWithoutFilter, withoutKeyword: yearWithoutKeyword}

type Props = {title: string; source: ListScreen; kind: ApprovalListType; rows: (list: ApprovalList) => ReactElement}

/** A list that is a page of its own. */
export function OwnList({title, source, kind, rows}: Props) {
  const back = useBack()
  const [list] = useState(() => createApprovalList({kind, rules}))

  // The ids join the form, whatever else is asked for.
  const load = () => list.apply(ownIds(), {empties: false})
  useLogin(load)
  useSearched(source, ({keyWord}) => list.apply({...ownIds(), keyWord}, {empties: true}))
  useReports(source, report => {
    if (report?.isRead && kind === 3) list.markUnread(report.goDetailIndex ?? -1)
    else load()
  })

  return (
    <ListFrame title={title} source={source} list={list} empties={false} goBack={back}>
      {tabPage(list, rows(list))}
    </ListFrame>
  )
}
