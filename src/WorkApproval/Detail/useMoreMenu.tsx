import {call} from '../../device/host'
import {useShareSheet} from '../../office/ShareSheet'
import type {Person} from '../../people/person'
import {useOnce} from '../../tasks/useOnce'
import {useConfirm, useDrawer} from '../../ui/overlays/drawers'
import {MenuSheet} from '../../ui/overlays/menu'
import {useOverlays} from '../../ui/overlays/overlays'
import {useCover, useWaiting} from '../../ui/overlays/waiting'
import {useApprovalNavigation} from '../navigation'
import {usePickPeople} from '../pickPeople'
import type {OpenedFrom} from '../records'
import {ApprovalSessionStore, useIsMyApproval} from '../session'
import {joinGroup, share, type Group} from './around'
import {menuOf, type Button} from './buttons'
import {startTypeOf} from './engines'
import {useApprovalPage, type ApprovalPage} from './page'

/** The menu of an approval's page: what is seldom done with it. */
export function useMoreMenu(page: ApprovalPage, from: OpenedFrom, press: (button: Button) => void): () => void {
  const {approval} = useApprovalPage(page)
  const {id, engine, content, buttons, favourite, group} = approval
  const {toast} = useOverlays()
  const confirm = useConfirm()
  const cover = useCover()
  const waitFor = useWaiting()
  const navigation = useApprovalNavigation()
  const openShare = useShareSheet<Person>()
  const pickPeople = usePickPeople()
  const isMine = useIsMyApproval()

  const [toggleFavourite] = useOnce(async (done: () => void) => {
    if (!(await waitFor(page.favour(!favourite)))) return
    toast(favourite ? '已取消' : '已收藏')
    done()
  })

  const shareIt = () =>
    openShare({
      me: ApprovalSessionStore.userInfo.userId,
      pick: given => pickPeople({given, orgId: content?.orgId}),
      async send(people, message) {
        if (!isMine()) return false
        const outcome = await share(id, people, message)
        const text = outcome.done ? '分享成功' : outcome.message
        if (text) toast(text)
        return outcome.done
      },
    })

  async function join(): Promise<void> {
    if (!(await confirm('您确定要加入该审批创建的群组?'))) return
    if (await cover(joinGroup(id))) toast('操作成功')
    // Where the answer was lost the user may be in it all the same.
    void page.loadGroup()
  }

  const createGroup = () =>
    navigation.navigate('ApprovalGroupChat', {
      procInstId: id,
      startType: startTypeOf(engine),
      groupName: `${content?.applicant ?? ''}${content?.name ?? ''}`,
      groupTime: content?.appliedAt ?? '',
    })

  type Entry = [name: string, act: () => unknown]
  const chats: Record<Group['access'], Entry> = {
    none: ['创建群聊', createGroup],
    open: ['加入群聊', join],
    joined: ['进入群聊', () => call('VrnApprovalModule', 'callEnterGroupChat', page.now().approval.group?.id)],
    closed: ['已在群聊', () => undefined],
  }
  async function openChat(): Promise<void> {
    // Somebody may have created one since the page was loaded, and nobody shall create a second one.
    const isThere = group && group.access !== 'none'
    if (!isThere && !(await cover(page.loadGroup()))) return
    const {group: now} = page.now().approval
    if (now) chats[now.access][1]()
  }
  const entries: Entry[] = [
    ...menuOf(buttons, from).map((button): Entry => [button.name === 'add' ? '加签' : '驳回', () => press(button)]),
    ['分享', shareIt],
    [chats[group?.access ?? 'none'][0], openChat],
  ]

  const open = useDrawer(answer => (
    <MenuSheet
      names={[favourite ? '取消收藏' : '收藏', ...entries.map(([name]) => name)]}
      onPick={(_name, at) => {
        // The favourite stays on show until the server has taken it.
        if (at === 0) return toggleFavourite(answer)
        answer()
        entries[at - 1]?.[1]()
      }}
      onCancel={answer}
    />
  ))
  return () => void open()
}
