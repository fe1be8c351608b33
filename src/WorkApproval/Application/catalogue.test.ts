import {moved, type ApprovalTemplateEntry} from './catalogue'

const entry = (templateId: string): ApprovalTemplateEntry => ({
  templateId,
  templateName: templateId,
  picture: '',
  h5Url: '',
  custModelType: 1,
  apprevalId: '',
})
const groups = (...lists: string[]) =>
  lists.map((ids, at) => ({templateGroupName: String(at), templateList: ids.split('').map(entry)}))
const idsOf = (all: ReturnType<typeof moved>) =>
  all.map(({templateList}) => templateList.map(({templateId}) => templateId).join(''))

test.each([
  ['out of another group', groups('ab', 'cd', 'e'), 1, 'c', ['abc', 'd', 'e']],
  ['back to the end of its own', groups('abc', 'd', 'e'), 0, 'c', ['ab', 'dc', 'e']],
  ['one that the server has at hand too leaves the screen', groups('ab', 'cd', 'e'), 0, 'a', ['b', 'cd', 'e']],
])('%s', (_, shown, from, id, after) => {
  expect(idsOf(moved(shown, groups('ab', 'cd', 'e'), from, entry(id)))).toEqual(after)
})
