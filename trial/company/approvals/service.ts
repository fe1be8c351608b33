import type {Service} from '../service.ts'
import {details} from './details.ts'
import {businessPage, lists} from './lists.ts'
import {approvalsOf, waitingSteps} from './processes.ts'

export const approvals: Service = {
  calls: {...lists, ...details},
  pages: {'/business/:id': businessPage},
  acts: {
    /** Of the approvals that wait only these are left, on the newer engine, each in its organisation or in none. */
    keepWaiting(company, _person, {ids, orgs, pages = false}) {
      const kept = approvalsOf(company)
      kept.processes = kept.processes.filter(process => process.state !== 4 || ids.includes(process.id))
      ids.forEach((id: string, at: number) =>
        Object.assign(
          kept.processes.find(process => process.id === id)!,
          {
            bpmn: true,
            orgId: orgs[at],
            needsSignature: false,
            hasPage: pages,
          },
        ),
      )
    },

    /** Says how the company keeps an approval: on the newer engine, or as a tree or graph on the older one. */
    keepAs(company, _person, {id, form, ...more}) {
      const process = approvalsOf(company).processes.find(one => one.id === id)
      Object.assign(process!, {bpmn: form === 'newer', graph: form === 'graph', ...more})
    },

    /** An approval waits for the person from now on, who may have applied for it himself. */
    takeOver(company, person, {id}) {
      const process = approvalsOf(company).processes.find(one => one.id === id)!
      for (const step of waitingSteps(process)) step.approver = person
    },

    /** An application with a long form and a long way. */
    enlarge(company, _person, {id, values, nodes}) {
      const process = approvalsOf(company).processes.find(one => one.id === id)!
      const [first] = process.steps
      process.contents = Array.from({length: values}, (_, at) => [`明细${at + 1}`, `第${at + 1}项的说明文字`])
      process.steps = Array.from({length: nodes}, (_, at) => ({
        ...first!,
        taskId: `${first!.taskId}-${at}`,
        node: {...first!.node, id: `n${at}`, name: `第${at + 1}级审批`},
      }))
    },
  },
}
