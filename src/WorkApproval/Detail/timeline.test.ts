import {newerTimeline, olderTimeline, type Timeline} from './timeline'

const file = (name: string) => ({fileName: name, filePath: `https://a.example.com/${name}`, fileSize: 1, fileType: '.pdf'})
const person = (name: string, processState?: number, more: object = {}) => ({
  assignee: `staff-${name}`,
  assigneeUserName: name,
  processState,
  ...more,
})

const start = {type: 'start', properties: {pass: true, approvals: [person('陈一')]}}
const node = (name: string, properties: object) => ({type: 'approver', name, properties: {activateType: 2, ...properties}})

const newer = (...nodes: object[]) =>
  newerTimeline({treeModelNodeList: nodes, applyTime: '2026-03-15 09:05:00', processState: '4'})

/** What a reader sees, a line for each stop and each person. */
const read = ({stops}: Timeline) =>
  stops.flatMap(({applicant, title, mark, word, note, rows}) => [
    [applicant?.name ?? title, mark, word, note].join(' '),
    ...rows.map(({who, state, to, moved, time, said}) =>
      [moved ? '->' : '-', who.name, state, to, time, ...said.map(({caption, text}) => `${caption}:${text}`)]
        .filter(part => part !== undefined && part !== '')
        .join(' '),
    ),
  ])

test('a task that was handed on reads alike, wherever an engine keeps the words', () => {
  const handedOn = [
    'A passed 已同意 需所有审批人同意',
    '- 王二 3 李三 03.16 10:00 转交理由:出差',
    '-> 李三 3 赵四 03.16 10:00 转交理由:休假',
    '-> 赵四 5 03.17 08:00 同意理由:可以',
  ]
  const [first, second] = [{endTime: '2026-03-16 10:00:00'}, {endTime: '2026-03-17 08:00:00'}]
  const told = newer(
    start,
    node('A', {
      pass: true,
      approvals: [
        person('王二', 5, {
          ...second,
          taskComment: '出差',
          transferList: [person('李三', 3, {...first, taskComment: '休假'}), person('赵四', 5, {...second, taskComment: '可以'})],
        }),
      ],
    }),
  )
  expect(read(told).slice(1)).toEqual(handedOn)

  const moved = [person('李三', 3, {...first, taskComment: '出差'}), person('赵四', 5, {...second, taskComment: '休假'})]
  const tree = {
    ...start,
    childNode: node('A', {pass: true, approvals: [person('王二', 5, {taskComment: '可以', transferList: moved})]}),
  }
  expect(read(olderTimeline({custModelType: 1, bpmnModelNode: tree})).slice(1)).toEqual(handedOn)

  const assignees = [{...person('王二', 5, {taskComment: '可以', assignees: moved}), ...second}]
  const graph = [
    {activityType: 'StartEvent'},
    {activityType: 'ParallelGateway', activityName: 'A', isPass: true, processGroupText: '已同意', assignees},
    {activityType: 'EndEvent', assignees: []},
  ]
  const [stop, , ...others] = handedOn
  const ownTime = '- 王二 3 李三 03.17 08:00 转交理由:出差'
  expect(read(olderTimeline({custModelType: 0, modelNodes: graph})).slice(1)).toEqual([stop, ownTime, ...others])
})

test('after a refusal the later steps say nothing of how they stand', () => {
  const told = newer(
    start,
    node('A', {pass: true, approvals: [person('王二', 6, {taskComment: '李三&#10;金额大'})]}),
    node('B', {approvals: [person('李三', 2)]}),
    node('C', {waiting: true, activateType: 1, approvals: [person('赵四')]}),
    {type: 'end', name: '结束'},
  )
  expect(read(told)).toEqual([
    '陈一 passed 发起 03.15 09:05',
    'A passed 已加签 需所有审批人同意',
    '- 王二 6 加签理由:李三金额大',
    'B refused  需所有审批人同意',
    '- 李三 2',
    'C open  依次审批',
    '- 赵四 -1',
  ])
})

test.each([
  [{pass: 1}, '审批中'],
  [{waiting: true, pending: true}, '审批中'],
  [{waiting: true}, '待审批'],
])('%p is %s', (properties, word) => expect(newer(start, node('A', properties)).stops[1]!.word).toBe(word))

test('a repealed approval tells why, and nobody is asked any more', () => {
  const applicant = person('陈一', 1, {
    endTime: '2026-03-16 10:00:00',
    taskComment: '填错了',
    taskAttachmentList: [file('a.pdf')],
  })
  const told = newer(
    {type: 'start', properties: {approvals: [applicant]}},
    node('A', {waiting: true}),
    node('B', {waiting: true}),
  )
  expect(read(told)).toEqual(['陈一 passed 发起 ', 'A open 已撤销 ', 'B open  '])
  expect(told.stops[0]!.repeal).toEqual({time: '03.16 10:00', reason: '填错了', files: [file('a.pdf')]})
})

test('the older engine says at the step that waits whether it is signed', () => {
  const tree = (state: number, more?: object) => ({
    ...start,
    childNode: node('A', {isManual: true, approvals: [person('王二', state, more)]}),
  })
  const graph = (isWaiting: boolean) => [
    {activityType: 'UserTask', isWaiting, modelNodeConfig: {isManual: true}, assignees: [person('王二', 8)]},
  ]
  const signed = [
    olderTimeline({custModelType: 1, bpmnModelNode: tree(8)}),
    olderTimeline({custModelType: 1, bpmnModelNode: tree(3, {transferList: [person('李三', 8)]})}),
    olderTimeline({custModelType: 1, bpmnModelNode: tree(5)}),
    olderTimeline({custModelType: 0, modelNodes: graph(true)}),
    olderTimeline({custModelType: 0, modelNodes: graph(false)}),
  ].map(({signs}) => signs)
  expect(signed).toEqual([true, true, false, true, false])
})
