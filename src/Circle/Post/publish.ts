import {Failure, type Answer} from '../../http/envelope'
import {sendOnce} from '../../http/sendOnce'
import type {StoredFile} from '../../http/upload'
import {CircleFeedApi, CircleUploadApi, createFeedParam} from '../api'
import {mediaOf} from '../media'
import type {Picture, Talk, VideoParam} from '../records'
import {CircleSession, circleBegun, ownerNow} from '../session'
import {TalkStore} from '../TalkStore'

export type Draft = {
  talkContent: string
  pictures: Picture[]
  video?: VideoParam
  /** who may see the post */
  circleType: number
  /** the posts that its writer could see before he began */
  known: Record<string, Talk>
}

/** Tells which picture is on its way, beginning with 1. */
type Tell = (picture: number) => void

/** The post as the server made it, where it can be shown; or what the user is told. */
export type Published = {post: Talk | undefined} | {failure: string}

const shortest = 4
const noNetwork = '网络错误'

/** Why a text can't be published, if it can't. */
export function faultOf(text: string): string | undefined {
  if (!text.trim()) return '请输入内容~'
  if (text.length < shortest) return '内容不能少于4个字符~'
  return undefined
}

async function upload(path: string): Promise<StoredFile | undefined> {
  return (await CircleUploadApi.uploadToAliYun({uri: path, filename: path}))?.data
}

/** One picture after another, in their order. */
async function uploadPictures(pictures: Picture[], tell: Tell, stop: AbortSignal): Promise<object[] | undefined> {
  const stored: object[] = []
  for (const [index, picture] of pictures.entries()) {
    if (stop.aborted) return undefined
    tell(index + 1)
    const file = await upload(picture.url)
    if (!file) return undefined
    stored.push({width: file.width, url: file.url, height: file.height})
  }
  return stored
}

async function uploadVideo(video: VideoParam): Promise<object[] | undefined> {
  const file = await upload(video.url)
  return (
    file && [
      {
        width: video.width,
        height: video.height,
        url: file.url,
        size: file.size ?? 1_450_000,
        progress: 100,
        duration: video.duration,
        orientation: video.orientation,
        // The still picture lies on this phone alone.
        headImage: '',
      },
    ]
  )
}

/** Resolves with nothing as soon as the user stops it. What is already on its way may still arrive, but nothing follows it. */
export function publish(draft: Draft, tell: Tell, stop: AbortSignal): Promise<Published | undefined> {
  const stopped = new Promise<undefined>(resolve => stop.addEventListener('abort', () => resolve(undefined)))
  return Promise.race([stopped, sendPost(draft, tell, stop, stopped)])
}

/** Stores the media, then sends the post. Nothing of a failed attempt is used again. */
async function sendPost(
  draft: Draft,
  tell: Tell,
  stop: AbortSignal,
  stopped: Promise<undefined>,
): Promise<Published | undefined> {
  const {talkContent, pictures, video, circleType, known} = draft
  const {blocId, userId} = CircleSession
  const isMine = circleBegun()

  async function send(): Promise<Answer<Talk | undefined>> {
    const stored = pictures.length > 0 ? uploadPictures(pictures, tell, stop) : video ? uploadVideo(video) : []
    const media = await Promise.race([stopped, stored])
    if (!media) throw new Failure({message: video ? '上传视频失败' : noNetwork})
    // Another user or company has come meanwhile, under whom this must not go out.
    if (!isMine()) throw new Failure({message: '账号或公司已切换，请重新发布'})
    const fileList = media.length > 0 ? JSON.stringify(media) : ''
    const reply = await CircleFeedApi.addFeed(createFeedParam({content: talkContent, fileList, visible: circleType}))
    // Whoever has stopped waiting doesn't hear how it ended: the next attempt looks for it first.
    return {...reply, lost: reply.lost || stop.aborted}
  }

  try {
    const reply = await sendOnce(JSON.stringify([ownerNow(), talkContent, pictures, video]), {
      newest: TalkStore.newestId(),
      send,
      look: () => CircleFeedApi.getUserTalkList({startId: null, blocId, personId: userId}),
      isIt({id, content, fileList}) {
        const media = mediaOf(fileList)
        const isSame = content === talkContent && media.pictures.length === pictures.length && !media.video === !video
        // Whoever has seen it in the feed means a further one. After a stop it stays for the next attempt to find.
        return isSame && !known[id] && !stop.aborted
      },
    })
    if (!reply.done) return {failure: reply.message}
    return {post: isMine() ? reply.data : undefined}
  } catch (error) {
    return {failure: error instanceof Failure ? error.message : noNetwork}
  }
}
