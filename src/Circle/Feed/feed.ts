import {defaultTenant} from '../../../deployment'
import {call} from '../../device/host'
import {store, stored} from '../../device/storage'
import {SUCCESS} from '../../http/envelope'
import {isRecord, textOf} from '../../text/json'
import {createPager} from '../../ui/pager'
import {CircleFeedApi, CircleNewFeedApi} from '../api'
import {CircleUtils} from '../CircleUtils'
import {throughGate} from '../listEnd'
import type {HomeInitParams} from '../records'
import {nextNewPostCheck} from '../redDot'
import {CircleMedia, CircleSession} from '../session'
import {TalkStore} from '../TalkStore'

const fullPage = 20
const loadedAtKey = 'redHotDate'

const showRedDot = (count: number): void => call('CircleModule', 'handleRedHot', count)

type Settings = {
  /** another company's session empties the list */
  knowsCompanies?: boolean
  /** posts that are missing from a page of the server are taken out */
  prunes?: boolean
  /** what a failed load shows; without it only a failed first page shows something */
  failureText?: string
}

/** One feed on a host page: its pages, the host's session and the red dot for new posts. */
export function createFeed({knowsCompanies = true, prunes = true, failureText}: Settings = {}) {
  let session = 0

  const pager = createPager({
    start: 1,
    asksPastEnd: true,
    load: (startId: number | null) => CircleFeedApi.listFeed({startId, blocId: CircleSession.blocId}),
    take({code, message, data, timestamp}, startId) {
      if (code !== SUCCESS) {
        CircleUtils.showToast(message ?? '')
        return undefined
      }
      store(loadedAtKey, CircleUtils.stampToTime(timestamp))
      showRedDot(0)
      const first = startId === null
      const oldest = data?.at(-1)
      if (!oldest) return {ended: !first}
      if (prunes) TalkStore.mergePage(data, first)
      else TalkStore.addPosts(data)
      return {next: oldest.id, ended: data.length < fullPage}
    },
    failed(startId) {
      const first = startId === null
      const text = failureText ?? (first ? '网络错误3' : undefined)
      if (text) CircleUtils.showToast(text)
      return first ? TalkStore.initTalkData() : undefined
    },
  })

  /** Tells the host how many posts are newer than the last page that was loaded. */
  async function checkNewFeed(): Promise<void> {
    const asked = session
    const loadedAt = stored(loadedAtKey)
    nextNewPostCheck.schedule(() => void checkNewFeed())
    const reply = await CircleNewFeedApi.checkNewFeed({
      blocId: CircleSession.blocId,
      newFeedTime: textOf(loadedAt),
    }).catch(() => undefined)
    // A page that came meanwhile has shown those posts, and they may be another company's by now.
    if (reply && asked === session && loadedAt === stored(loadedAtKey)) showRedDot(Number(reply.data) || 0)
  }

  return {
    pager: throughGate(pager),

    start(): void {
      CircleMedia.restore()
      void checkNewFeed()
      TalkStore.getTalkDataFirstPage()
    },

    stop: nextNewPostCheck.cancel,

    /** The host gives a session: the first one, another login, or another company. */
    open(launch: HomeInitParams): void {
      session += 1
      TalkStore.keepOnDevice(true)
      const company = launch.blocId || defaultTenant
      const otherCompany = knowsCompanies && company !== CircleSession.blocId
      if (otherCompany) {
        TalkStore.nullObjTalkData()
        TalkStore.forgetStored()
        pager.reset()
      }
      CircleSession.set({
        env: launch.env,
        token: launch.token,
        userId: launch.userId || launch.userInfo?.userId || '',
        userName: launch.userName || launch.userInfo?.userName || '',
        blocId: launch.env === 1 ? 'abc' : company,
      })
      void pager.first()
      if (!otherCompany) {
        void checkNewFeed()
        takeStoredUser()
      }
    },
  }
}

export type Feed = ReturnType<typeof createFeed>

/** A login that was kept on the device names the user; the host's session doesn't know the company's id. */
function takeStoredUser(): void {
  const user = stored('userInfo')
  if (!isRecord(user)) return
  CircleSession.set({userId: textOf(user.userId), userName: textOf(user.userName), companyId: textOf(user.companyId)})
}
