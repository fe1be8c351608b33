import {useState} from 'react'
import {FileField} from '../../files/FileField'
import {isUploading, storedIn, type Attachment} from '../../files/uploads'
import {FieldCard} from '../../form/editors'
import {useAnswer} from '../../http/useAnswer'
import type {Person} from '../../people/person'
import {Blank} from '../../ui/Blank'
import {PeopleField} from '../Components/PeopleField'
import {approvalFiles} from '../files'
import {useApprovalParams, type ApprovalOperationParams} from '../navigation'
import type {AttachmentRecord} from '../records'
import type {Action} from './engine'
import {engineFor, engineOf, startTypeOf} from './engines'
import {askToSign, SignatureField} from './signature'
import {ReasonField, TaskForm} from './TaskForm'
import {useAct} from './useAct'

type Operation = {
  action: Action
  name: string
  reason: string
  needsReason?: boolean
  /** the star is left out all the same */
  unmarked?: boolean
  people?: {title: string; add: string; most: number; required?: boolean; note?: string}
  noFiles?: boolean
  /** asked before it is sent */
  question?: string
}

const operations: Record<ApprovalOperationParams['operationType'], Operation> = {
  agree: {
    action: 'agree',
    name: '同意',
    reason: '意见或建议',
    people: {title: '抄送人', add: '添加抄送人', most: 50},
  },
  refused: {action: 'refuse', name: '拒绝', reason: '拒绝理由', needsReason: true, question: '确认拒绝该申请吗'},
  zjOther: {
    action: 'transfer',
    name: '转交',
    reason: '转交理由',
    people: {title: '转交人', add: '添加转交人', most: 1, required: true, note: '只允许转交1人'},
    question: '确认转交该申请吗',
  },
  repeal: {action: 'repeal', name: '撤销', reason: '撤销理由', needsReason: true, question: '确认撤销该申请吗'},
  recallTask: {
    action: 'recall',
    name: '撤回',
    reason: '撤回理由',
    needsReason: true,
    unmarked: true,
    noFiles: true,
    question: '确认撤回本次操作吗',
  },
}

/** Something is decided about an approval, with a reason, files and people. */
export function ApprovalOperation() {
  const params = useApprovalParams<'ApprovalOperation'>()
  const {operationType, procInstId, taskId, startType} = params
  const {action, name} = operations[operationType]

  // The host knows nothing but ids.
  const isKnown = startType !== undefined
  const {data, blank} = useAnswer(
    ['task', action, procInstId, taskId],
    async () => {
      const engine = await engineFor(procInstId, engineOf)
      const {orgId, signs} = await engine.prepare(action, procInstId, taskId)
      return {data: {startType: startTypeOf(engine), orgId, isManual: signs}}
    },
    {enabled: !isKnown},
  )
  // A launch of another page may have it asked for again, which leaves alone what the user has written.
  const [task, setTask] = useState(data)
  if (data && !task) setTask(data)
  if (isKnown || task) return <OperationForm {...params} {...task} />
  return (
    <TaskForm title={name}>
      <Blank {...blank} />
    </TaskForm>
  )
}

type Files = readonly Attachment<AttachmentRecord>[]
type Written = {reason: string; people: readonly Person[]; files: Files}
const nothing: Written = {reason: '', people: [], files: []}

function OperationForm({operationType, isManual, ...task}: ApprovalOperationParams) {
  const {action, name, reason: caption, needsReason, unmarked, people: asked, noFiles, question} = operations[operationType]
  const {run, busy, done, written, change} = useAct(task, action, nothing)
  const {reason, people, files} = written
  const [signatures, setSignatures] = useState<Files>([])

  // A new signature takes the former one's place when it has arrived.
  const signature = storedIn(signatures).at(-1)
  const mustSign = action === 'agree' && Boolean(isManual) && !signature
  const isMissing = (needsReason && reason === '') || (asked?.required && people.length === 0)
  const send = () => void run(action, {reason, people, files: storedIn(files), signature}, question)

  return (
    <TaskForm
      title={name}
      button={{
        text: mustSign ? '本环节需要你签名确认（前往签名）' : name,
        busy: busy || isUploading(signatures),
        disabled: done || isMissing || isUploading(files),
        onPress: mustSign ? () => void askToSign(setSignatures) : send,
      }}>
      <ReasonField title={caption} required={needsReason && !unmarked} text={reason} change={text => change({reason: text})} />
      {asked && (
        <PeopleField {...asked} people={people} change={next => change(now => ({people: next(now.people)}))} orgId={task.orgId} />
      )}
      {signature && <SignatureField signature={signature} remove={() => setSignatures([])} />}
      {!noFiles && (
        <FieldCard>
          <FileField source={approvalFiles} files={files} change={next => change(now => ({files: next(now.files)}))} />
        </FieldCard>
      )}
    </TaskForm>
  )
}
