import {api, get} from '../http/api'
import type {ApiEnvelope} from '../http/envelope'
import {peopleIn} from './person'
import {organisationDirectory, staffDirectory} from './services'

type Reply = ApiEnvelope | undefined

const calls = (replies: Record<string, Reply>): any =>
  api({get: async call => replies[call]}, Object.fromEntries(Object.keys(replies).map(call => [call, get<unknown>(call)])))

/** The company's directory, where each call answers what the test says. */
const answering = (replies: Record<string, Reply>) => staffDirectory(calls(replies), 'staff')

const list = [{id: 's1', userName: '陈志远'}]

test.each<[string, Reply, number | undefined]>([
  ['a list', {code: 10200, data: list}, 1],
  ['a page', {code: 10200, data: {data: list}}, 1],
  ['nothing in it', {code: 10200, data: null}, 0],
  ['a second good code', {code: 10300, data: {data: list}}, 1],
  ['a refusal', {code: 10300, data: null}, undefined],
  ['no answer', undefined, undefined],
])('%s', async (_, staffSearch, count) => {
  const found = answering({staffSearch}).search('陈')
  if (count === undefined) await expect(found).rejects.toThrow()
  else expect(await found).toHaveLength(count)
})

test('frequent contacts whose names are known need no more; ids alone are no answer', async () => {
  expect(await answering({frequentContacts: {code: 10200, data: list}}).frequent()).toHaveLength(1)
  await expect(answering({frequentContacts: {code: 10200, data: [{id: 's1'}]}}).frequent()).rejects.toThrow()
})

test('an organisation knows a department by its own id, not by that of the record', async () => {
  const findOrgByVirtualOrgId = {code: 10200, data: [{id: 40, departmentId: 'd', departmentName: '销售部'}]}
  const {departments} = organisationDirectory(calls({findOrgByVirtualOrgId}), 'o')
  const top = {companyId: '', departmentId: '', name: ''}
  expect(await departments?.(top)).toMatchObject([{departmentId: 'd', name: '销售部'}])
})

test('more people than fit into an address are asked for in several, and known all the same', async () => {
  const addresses: string[] = []
  const answer = async (_: string, {ids}: any) => {
    addresses.push(ids)
    return {code: 10200, data: ids.split(',').map((id: string) => ({id, userName: '王'}))}
  }
  const calls = api({get: answer}, {getsYqSysStaffInfo: get<unknown>('')}) as any
  const people = peopleIn(
    'staff',
    Array.from({length: 250}, (_, at) => ({id: `${at}`.padStart(32, '0')})),
  )
  expect(await staffDirectory(calls, 'staff').details(people)).toHaveLength(250)
  expect(Math.max(...addresses.map(encodeURIComponent).map(({length}) => length))).toBeLessThan(4000)
})
