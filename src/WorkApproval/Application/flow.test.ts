import {edited, flowOf, insertion, linked, treeOf, type Flow} from './flow'
import type {FlowNode} from './records'

const node = (nodeId: string): FlowNode => ({nodeId, type: 'approver', name: nodeId, properties: {groupType: 'level_dept'}})
const flow = flowOf(['S', 'A', 'B'].map(node))
const added = {name: '', mode: '或签' as const, approvals: []}
const without = (id: string): Flow => edited(flow, {does: 'remove', node: node(id)})

/** Each node after the one that it names. The id of a new node is drawn. */
const linksOf = (edited: Flow) =>
  linked(edited)
    .map(({nodeId, prevId}) => `${prevId}>${nodeId}`.replaceAll(/wk\d{5}/g, 'X'))
    .join(' ')

test.each([
  ['put in before B', edited(flow, insertion(flow, 'B', added)), 'null>S S>A A>X X>B'],
  ['put in at the end', edited(flow, insertion(flow, undefined, added)), 'null>S S>A A>B B>X'],
  ['put in before B, where A has gone', edited(without('A'), insertion(flow, 'B', added)), 'null>S S>X X>B'],
  ['put into no flow', edited([], insertion(flow, undefined, added)), ''],
  ['taken out', without('A'), 'null>S S>B'],
  ['the last one taken out', without('B'), 'null>S S>A'],
])('a node is %s, and the chain holds', (_, edited, links) => expect(linksOf(edited)).toBe(links))

test('a tree holds each node in the one before it', () => {
  expect(treeOf(without('A'))).toMatchObject({nodeId: 'S', childNode: {nodeId: 'B', prevId: 'S', childNode: null}})
})

test('a new node has all that the servers ask for, a changed one keeps its rule', () => {
  const decides = {activateType: 3, processDesText: '以下成员一人审批即可', approvals: []}
  const fixed = {assigneeEmpty: false, isManual: false, nodeEndLevel: -1, groupType: 'level_menber', groups: []}
  expect(edited(flow, insertion(flow, 'A', added))[1]).toEqual({
    name: '审批',
    type: 'approver',
    nodeId: expect.any(String),
    customFlow: true,
    properties: {...decides, ...fixed},
  })
  expect(edited(flow, {does: 'change', node: node('A'), to: added})[1]).toEqual({
    ...node('A'),
    name: '审批',
    properties: {groupType: 'level_dept', ...decides},
  })
})
