import {businessIn, businessPage} from './business'

const set = (includeSubFlag: number, count: number | string) => ({includeSubFlag, workItemNewList: [{count, name: '客户'}]})
const answer = {workAutoList: [set(0, 1), set(1, '1,204')], crmAddCallbackApp: 'https://crm/add'}

test('figures with and without subordinates, and the page about them', () => {
  const business = businessIn({done: true, message: '成功', data: answer})
  expect([business.withTeam?.additions[0]?.count, business.alone?.additions[0]?.count]).toEqual(['1,204', '1'])
  const span = {startTime: '2024-02-01 00:00:00', endTime: '2024-02-29 23:59:59'}
  expect(businessPage('additions', business, {token: 'x', span, cycle: 3, withTeam: false, userName: '林晓'})).toEqual({
    title: '林晓本月新增',
    url: 'https://crm/add?token=x&plat=crmgzhbForApp&startTime=2024-02-01 00:00:00&endTime=2024-02-29 23:59:59&include=0&',
  })
})

test('a refusal takes the place of the figures', () => {
  expect(businessIn({done: false, message: '无权限', data: null})).toMatchObject({refusal: '无权限', withTeam: undefined})
})
