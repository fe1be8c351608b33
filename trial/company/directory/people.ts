import {seeded} from '../random.ts'

/** One colleague. Every kind of id is another one, so that a mixed-up id shows. */
export type Person = {
  userId: string
  staffId: string
  memberId: string
  openId: string
  userName: string
  department: string
  position: string
  introduction: string
  phone: string
  woman: boolean
  /** some have a photograph */
  avatar: string
  blocId: string
}

export const companies = [
  {blocId: '7c1e5a90b3d24f68a1c7e2f4d9b05836', name: '远山科技', openId: 'org-open-1'},
  {blocId: 'e4b92f17c6a84d3095d1f8a07b62c3ee', name: '临江商贸', openId: 'org-open-2'},
] as const

const names = `陈志远 林晓彤 王建国 李佳宁 张伟 刘思雨 赵明轩 周雅琴 吴海涛 郑雨晴 孙立 马晓东 朱珊珊 胡子豪 郭静怡 何俊 高远航
罗美玲 梁启明 宋佳音 谢文博 韩雪梅 唐国平 冯小倩 于洋 董思诚 萧然 程瑶 曹磊 袁媛 邓家豪 许诺 傅盈 沈阔 曾祥瑞 彭丽 吕一凡 苏晴 卢浩然
蒋欣怡 蔡明哲 贾静文 丁一 魏子轩 薛宝儿 叶知秋 阎锐 余淼 潘多 杜若溪 戴维宁 夏雨晴 钟灵 汪海 田甜 任远 姜山 范思远 方圆 石磊
姚望舒 谭松月 欧阳明月 司马青`.split(/\s+/)

const women = `林晓彤 李佳宁 刘思雨 周雅琴 郑雨晴 朱珊珊 郭静怡 罗美玲 宋佳音 韩雪梅 冯小倩 程瑶 袁媛 傅盈 彭丽 苏晴 蒋欣怡 贾静文 薛宝儿
叶知秋 潘多 杜若溪 夏雨晴 钟灵 田甜 谭松月 欧阳明月 司马青`.split(/\s+/)

const places: [department: string, positions: string[]][] = [
  ['产品部', ['产品经理', '产品总监', '交互设计师']],
  ['研发中心', ['前端工程师', '后端工程师', '测试工程师', '架构师']],
  ['市场部', ['市场专员', '品牌经理', '活动策划']],
  ['人力资源部', ['招聘专员', '薪酬经理', '培训主管']],
  ['财务部', ['会计', '出纳', '财务经理']],
  ['行政部', ['行政专员', '前台', '行政主管']],
  ['销售一部', ['客户经理', '大客户总监']],
  ['客户服务部', ['客服专员', '客服主管']],
]

const introductions = ['热爱生活，认真工作。', '喜欢跑步和摄影，周末常在江边。', '把复杂的事情做简单。', '咖啡续命，代码养家。', '']

export const people: Person[] = names.map((userName, at) => {
  const random = seeded(at + 11)
  const [department, positions] = random.pick(places)
  const number = String(1001 + at)
  return {
    userId: `u${number}`,
    staffId: `s${number}7`,
    memberId: `m${number}3`,
    openId: `o${number}9`,
    userName,
    department,
    position: random.pick(positions),
    introduction: random.pick(introductions),
    phone: `138${String(20000000 + at * 7919).slice(0, 8)}`,
    woman: women.includes(userName),
    avatar: at % 5 < 3 ? `/storage/people/${at + 1}.png` : '',
    blocId: companies[at < 44 ? 0 : 1]!.blocId,
  }
})

/** Who uses the phone unless an address names somebody else. */
export const me = people[0]!

export const personBy = (who: string): Person | undefined =>
  people.find(({userId, staffId, userName}) => [userId, staffId, userName].includes(who))
