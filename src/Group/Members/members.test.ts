import {readGroup} from '../group'
import {packages} from '../packages'
import {findMembers, memberRows, stillIn} from './members'

const record = {
  owner: '1',
  adminList: [{userId: '1'}, {userId: '2'}],
  groupMemberList: [
    {userId: '3', userName: '张伟', departmentName: '市场部', positionName: ''},
    {userId: '2', userName: '李娜'},
    {userId: '4', userName: '123'},
    {userId: '1', userName: '王芳'},
    {userId: '5', userName: '', phone: '13800000000'},
    {userId: '6', userName: 'bob'},
    {userId: '7', userName: '曾国华'},
    {userId: 7, userName: '曾国华'},
    {userName: '没有号'},
    {userId: '8', userName: '张伟', departmentName: '前端组', positionName: '工程师'},
  ],
}

test('a record that leaves out how many are in the group still has its members', () => {
  expect(readGroup(record, packages.main).memberNum).toBe(8)
  expect(readGroup({...record, memberNum: 9}, packages.main).memberNum).toBe(9)
})

test.each([
  ['main', '王芳群主 李娜管理员 B bob Z 张伟市场部 曾国华 张伟前端组 工程师 # 123 13800000000', 'B2 Z4 #8'],
  ['group', '王芳群主 李娜管理员 B bob Z 张伟市场部 曾国华 张伟前端组 工程师 # 123', 'B2 Z4 #8'],
] as const)('the members in package %s', (name, shown, places) => {
  const group = readGroup(record, packages[name])
  const {rows, letters} = memberRows(group.groupMemberList, group)
  const texts = rows.map(row => ('letter' in row ? row.letter : row.member.userName + (row.label ?? '')))
  expect(texts.join(' ')).toBe(shown)
  expect(letters.map(letter => letter.join('')).join(' ')).toBe(places)
})

test('blanks around a word find nobody else', () => {
  const {groupMemberList} = readGroup(record, packages.main)
  expect(findMembers(groupMemberList, ' 国 ').map(({userId}) => userId)).toEqual(['7'])
})

test('whoever has left the list is no longer ticked', () => {
  const {groupMemberList} = readGroup(record, packages.main)
  const [first, second] = groupMemberList
  expect(stillIn(groupMemberList.slice(1), [second!, first!])).toEqual([second])
})
