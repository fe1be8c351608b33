import {ReportHttp} from '../http'
import {createSearch} from './search'

jest.mock('../http', () => ({ReportHttp: {get: jest.fn()}}))

test('a word is looked for once somebody is logged in; what has no id, and so couldn’t be opened, isn’t found', async () => {
  const found = {teamList: [{name: '华东'}, {teamId: 2}], allReport: [{id: 7}, {id: null}, null], teamTotal: 2, total: 3}
  jest.mocked(ReportHttp.get).mockResolvedValue({code: 10200, data: {data: found}})
  const search = createSearch()
  search.search('华')
  expect(ReportHttp.get).not.toHaveBeenCalled()
  search.begin()
  await new Promise(setImmediate)
  const {teams, reports} = search.store.getState()
  expect([...teams, ...reports].map(({id}) => id)).toEqual([2, 7])
})
