import {useRef, useState, type ReactElement} from 'react'
import {useBack, useLogin} from '../../hostpage/hooks'
import {useToldByAll} from '../Detail/events'
import type {ListKind, ListScreen} from '../records'
import {ApprovalSessionStore} from '../session'
import {createApprovalList, type ApprovalList, type ListRules} from './approvalList'
import {useChanged, useSearched} from './events'
import {yearForm, yearWithoutFilter, yearWithoutKeyword} from './forms'
import {ListFrame} from './ListFrame'
import {tabPage} from './tabs'

const rules: ListRules = {fresh: yearForm, withoutFilter: yearWithoutFilter, withoutKeyword: yearWithoutKeyword}

type Props = {title: string; source: ListScreen; kind: ListKind; rows: (list: ApprovalList) => ReactElement}

/** A list that is a page of its own. */
export function OwnList({title, source, kind, rows}: Props) {
  const back = useBack()
  const [list] = useState(() => createApprovalList({kind, rules}))

  const load = () => void list.pager.first()
  const company = useRef('')
  const login = useLogin(() => {
    const {companyId} = ApprovalSessionStore.userInfo
    // Another company's approvals could be acted on until the new ones come.
    if (companyId !== company.current) list.empty()
    company.current = companyId
    load()
  })
  useSearched(source, keyWord => list.apply({kind: 'keyword', keyWord}, {empties: true}))
  useChanged(source, change => {
    if (change?.unread) list.setRead(change.unread, false)
    else load()
  })
  useToldByAll(() => login === 'in' && load())

  return (
    <ListFrame title={title} source={source} list={list} empties={false} goBack={back}>
      {tabPage(list, rows(list))}
    </ListFrame>
  )
}
