import {seeded} from '../random.ts'
import {companies} from './companies.ts'
import {departments, type Department} from './departments.ts'

/** One colleague. Every kind of id is another one, so that a mixed-up id shows. */
export type Person = {
  userId: string
  staffId: string
  memberId: string
  openId: string
  staffOpenId: string
  userName: string
  departmentId: string
  department: string
  position: string
  introduction: string
  phone: string
  woman: boolean
  /** some have a photograph */
  avatar: string
  blocId: string
}

const names = `陈志远 林晓彤 王建国 李佳宁 张伟 刘思雨 赵明轩 周雅琴 吴海涛 郑雨晴 孙立 马晓东 朱珊珊 胡子豪 郭静怡 何俊 高远航
罗美玲 梁启明 宋佳音 谢文博 韩雪梅 唐国平 冯小倩 于洋 董思诚 萧然 程瑶 曹磊 袁媛 邓家豪 许诺 傅盈 沈阔 曾祥瑞 彭丽 吕一凡 苏晴 卢浩然
蒋欣怡 蔡明哲 贾静文 丁一 魏子轩 薛宝儿 叶知秋 阎锐 余淼 潘多 杜若溪 戴维宁 夏雨晴 钟灵 汪海 田甜 任远 姜山 范思远 方圆 石磊
姚望舒 谭松月 欧阳明月 司马青`.split(/\s+/)

const women =
  `林晓彤 李佳宁 刘思雨 周雅琴 郑雨晴 朱珊珊 郭静怡 罗美玲 宋佳音 韩雪梅 冯小倩 程瑶 袁媛 傅盈 彭丽 苏晴 蒋欣怡 贾静文 薛宝儿
叶知秋 潘多 杜若溪 夏雨晴 钟灵 田甜 谭松月 欧阳明月 司马青`.split(/\s+/)

const places = '产品部 研发中心 市场部 人力资源部 财务部 行政部 销售一部 客户服务部'.split(' ')

const introductions = [
  '热爱生活，认真工作。',
  '喜欢跑步和摄影，周末常在江边。',
  '把复杂的事情做简单。',
  '咖啡续命，代码养家。',
  '',
]

type Place = Pick<Person, 'userName' | 'woman' | 'blocId'> & {department: Department | undefined; position: string}

function employ({department, ...who}: Place, at: number): Person {
  const number = String(1001 + at)
  return {
    userId: `u${number}`,
    staffId: `s${number}7`,
    memberId: `m${number}3`,
    openId: `o${number}9`,
    staffOpenId: `so${number}5`,
    departmentId: department?.id ?? '',
    department: department?.name ?? '',
    introduction: '',
    phone: `138${String(20000000 + at * 7919).slice(0, 8)}`,
    avatar: at % 5 < 3 ? `/storage/people/${at + 1}.png` : '',
    ...who,
  }
}

/** Those who write posts, reports and approvals. */
export const writers: Person[] = names.map((userName, at) => {
  const random = seeded(at + 11)
  const {blocId} = companies[at < 44 ? 0 : 1]!
  const place = random.pick(places)
  const department = departments[blocId]!.find(({name}) => name === place)
  const positions = departments[companies[0].blocId]!.find(({name}) => name === place)!.positions
  const position = random.pick(positions)
  const introduction = random.pick(introductions)
  return {...employ({userName, woman: women.includes(userName), blocId, department, position}, at), introduction}
})

const surnames = `王李张刘陈杨黄赵吴周徐孙马朱胡郭何林高罗郑梁谢宋唐许邓韩冯曹彭曾肖田董潘袁蔡蒋余于杜叶程魏苏吕丁任卢
姚沈钟姜崔谭陆范汪廖石金韦贾夏付方邹熊白孟秦邱侯江尹薛闫雷龙黎史陶贺毛段郝顾龚邵万覃武钱戴严莫孔向汤`
  .replace(/\s/g, '')
  .split('')
const [forWomen, forMen] = [
  '雨桐 欣妍 梦琪 思彤 佳琪 诗涵 语嫣 晓燕 丽娜 静 敏 婷 雪 琳 文静 海燕 小红 秀英 春梅 紫萱 若曦 可馨 艺璇 一诺 玉兰',
  '浩宇 子轩 俊杰 宇航 志强 文涛 国强 建军 鹏飞 天佑 昊然 睿 磊 军 勇 涛 超 明 晨曦 嘉豪 一鸣 泽宇 思远 海波 永康',
].map(all => all.split(' ')) as [string[], string[]]

function newcomers(): Person[] {
  const {blocId} = companies[0]
  const random = seeded(77)
  const taken = new Set(names)
  const named = (woman: boolean): string => {
    const userName = random.pick(surnames) + random.pick(woman ? forWomen : forMen)
    if (taken.has(userName)) return named(woman)
    taken.add(userName)
    return userName
  }
  const founders = ['董事长', '总裁'].map(position => ({department: undefined, position}))
  const staff = departments[blocId]!.flatMap(department =>
    Array.from({length: department.staff}, () => ({department, position: random.pick(department.positions)})),
  )
  return [...founders, ...staff].map((place, at) => {
    const woman = random.chance(0.5)
    return employ({...place, userName: named(woman), woman, blocId}, writers.length + at)
  })
}

/** Everybody. One of the newcomers has the same name as a writer, as happens. */
export const people: Person[] = [...writers, ...newcomers()]
people.at(-1)!.userName = '张伟'

/** Who uses the phone unless an address names somebody else. */
export const me = people[0]!

export const personBy = (who: string): Person | undefined =>
  people.find(({userId, staffId, userName}) => [userId, staffId, userName].includes(who))
