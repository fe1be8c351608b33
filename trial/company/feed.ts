import type {Comment, Talk} from '../../src/Circle/records.ts'
import {drawingSize} from './drawings.ts'
import {companies, people, type Person} from './people.ts'
import {seeded, type Random} from './random.ts'

/** A post as the company keeps it; what a reader gets of it depends on the reader. */
export type Post = {
  id: number
  blocId: string
  author: Person
  content: string
  fileList: string
  createTime: number
  visible: number
  likedBy: Set<string>
  /** user id -> when */
  favouriteOf: Map<string, number>
  comments: Comment[]
}

const texts = [
  '新版客户端今天正式上线！感谢产品、研发、测试的每一位同事，连续三周的冲刺终于有了结果。欢迎大家更新后多提意见～',
  '周五下午茶时间：行政准备了水果和蛋糕，3 楼休息区自取，先到先得。',
  '今天的晚霞太美了，从 18 楼看出去整座城市都是橙色的。',
  '市场部招募志愿者，下周三参加行业展会，负责展台接待和产品讲解，报名请直接评论。',
  '分享一个提高效率的小方法：每天早上先写下三件最重要的事，做完再看消息。坚持一个月，加班明显少了。',
  '羽毛球社本周六 14:00 老地方，新手也欢迎，球拍可以借。',
  '恭喜销售一部提前完成季度目标！晚上聚餐走起。',
  '有没有同事在用站立办公桌？想了解一下体验，腰不太好的人求推荐。',
  '食堂新菜单上线，红烧排骨和凉拌木耳都不错，推荐大家试试。',
  `本周培训安排：
周二 10:00 新员工入职培训（三楼大会议室）
周三 15:00 数据分析入门（线上）
周四 14:00 沟通与协作工作坊
需要参加的同事请提前在系统里报名，名额有限。`,
  '客户送来了锦旗，第一次收到，有点激动。感谢客服部同事的耐心，问题解决得又快又好。',
  '提醒：本月报销截止到 25 日，发票请贴好并填写项目编号，逾期顺延到下月。',
  '出差第三天，酒店楼下的早餐店排了二十分钟的队，值得。',
  '团建照片来啦！大家自己认领，原图在共享盘。',
  '电梯明天 9:00 到 11:00 检修，请走消防楼梯或错峰上班。',
  '刚看完一本讲复盘的书，里面有句话很认同：复盘不是为了证明谁错了，而是为了下一次更从容。全书不长，周末就能读完，推荐给带团队的同事。书已经放在二楼书架，借阅记得登记。另外这周五中午我会在茶水间做一个二十分钟的小分享，聊聊我们组上个季度怎么复盘、踩过哪些坑，感兴趣的可以带着午饭来听。',
  '新工位的绿植今天开花了！',
  '项目一期验收通过，客户当场签字。二期需求评审定在下周一。',
  '失物招领：前台有一把黑色雨伞和一副蓝牙耳机。',
  '公司篮球赛决赛，研发中心 58:55 险胜，最后三秒绝杀！',
  '下雨天，记得带伞，路上注意安全。',
]

const answers = [
  '太棒了！', '收到', '辛苦了，给你点赞', '我也想参加，怎么报名？', '照片拍得真好', '已报名', '期待下一次', '算我一个',
  '哈哈哈哈', '恭喜恭喜', '这个方法我试过，真的有用', '请问几点开始？', '支持！', '感谢分享，学到了', '地点在哪里呀',
]

const pictures = (random: Random, count: number): string =>
  JSON.stringify(
    Array.from({length: count}, () => {
      const number = random.between(1, 48)
      return {url: `/storage/scenes/${number}.jpg`, ...drawingSize(number)}
    }),
  )

const video = JSON.stringify([
  {
    width: 360,
    height: 640,
    url: '/storage/clip.mp4',
    size: 18_534,
    progress: 100,
    duration: 6000,
    orientation: 0,
    headImage: '',
  },
])

const mediaOf = (random: Random, id: number): string => {
  if (id % 13 === 0) return video
  return random.chance(0.6) ? pictures(random, [1, 1, 2, 3, 3, 4, 5, 6, 7, 8, 9, 9][random.below(12)]!) : ''
}

const minute = 60_000

/** A feed of `count` posts, the newest a few minutes old. */
export function feedOf(blocId: string, count: number, firstId: number, now: number): Post[] {
  const staff = people.filter(person => person.blocId === blocId)
  let time = now - 4 * minute
  const posts = Array.from({length: count}, (_, at) => {
    const id = firstId + (count - 1 - at) * 3
    const random = seeded(id)
    const author = staff[(id * 7) % staff.length]!
    const post: Post = {
      id,
      blocId,
      author,
      content: texts[(at * 5 + firstId) % texts.length]!,
      fileList: mediaOf(random, at + 1),
      createTime: time,
      visible: 3,
      likedBy: new Set(staff.filter(() => random.chance(random.next() * 0.5)).map(person => person.userId)),
      favouriteOf: new Map(),
      comments: [],
    }
    for (let number = random.below(at % 6 === 0 ? 34 : 6); number > 0; number -= 1) {
      const writer = random.pick(staff)
      const answered = random.chance(0.25) ? post.comments.at(-1) : undefined
      post.comments.push({
        id: id * 100 + post.comments.length + 1,
        feedId: id,
        feedType: answered ? 2 : 1,
        commentId: answered?.id ?? 0,
        content: random.pick(answers),
        fromUid: writer.userId,
        fromUname: writer.userName,
        toUid: answered?.fromUid ?? null,
        toUname: answered?.fromUname ?? null,
        likeCount: 0,
        createTime: Math.min(now - minute, time + post.comments.length * 7 * minute),
      })
    }
    time -= random.between(20, 60 * (at < 8 ? 5 : 40)) * minute
    return post
  })
  // Two of the user's colleagues' older posts are favourites from the start.
  posts.slice(4, 9).forEach((post, at) => post.favouriteOf.set(people[0]!.userId, now - (at + 1) * 90 * minute))
  return posts
}

export const feeds = (now: number): Post[] => [
  ...feedOf(companies[0].blocId, 68, 3000, now),
  ...feedOf(companies[1].blocId, 27, 9000, now),
]

/** The post as `reader` gets it. Addresses of the company's own files become whole ones. */
export function talkFor(post: Post, reader: Person, origin: string): Talk {
  return {
    id: post.id,
    circleId: 0,
    content: post.content,
    fileList: post.fileList && post.fileList.replaceAll('"url":"/', `"url":"${origin}/`),
    createTime: post.createTime,
    updateTime: String(post.createTime),
    userId: post.author.userId,
    userName: post.author.userName,
    likeBool: post.likedBy.has(reader.userId),
    likeCount: post.likedBy.size,
    commenCount: post.comments.length,
    commentList: post.comments.slice(-5).reverse(),
    visible: post.visible,
    favoriteCount: post.favouriteOf.size,
    favoriteStatus: post.favouriteOf.has(reader.userId) ? 1 : 0,
    favoriteTime: post.favouriteOf.get(reader.userId),
  }
}
