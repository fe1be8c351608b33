import {companies} from './companies.ts'

export type Department = {id: string; name: string; parentId: string; positions: readonly string[]; staff: number}

/** Each line is a department, below the one that stands further left, with how many people are added to it. */
const officeTree = `
总经理办公室 6 总经理助理 战略经理
产品部 8 产品经理 产品总监 交互设计师
  产品规划组 21
  用户体验组 18
研发中心 4 前端工程师 后端工程师 测试工程师 架构师
  前端组 38
  后端组 12
    基础架构组 24
    业务平台组 35
  测试组 26
  数据智能组 28
市场部 10 市场专员 品牌经理 活动策划
  品牌组 16
  增长组 20
人力资源部 14 招聘专员 薪酬经理 培训主管
财务部 18 会计 出纳 财务经理
行政部 16 行政专员 前台 行政主管
销售中心 3 客户经理 大客户总监
  销售一部 20
  销售二部 34
  销售三部 29
客户服务部 6 客服专员 客服主管
  服务热线 158
  海外服务组 0
`

const tradeTree = `
产品部 0
研发中心 0
市场部 0
人力资源部 0
财务部 0
行政部 0
销售一部 0
客户服务部 0
`

const projectTree = `
项目办公室 6 项目经理 项目助理
设计部 5 设计师 设计总监
  方案组 9
  施工图组 12
工程部 8 工程师 监理
  质量安全组 14
合作单位 0 顾问
`

function departmentsIn(tree: string, prefix: string): Department[] {
  const above: Department[] = []
  return tree
    .split('\n')
    .filter(Boolean)
    .map((line, at) => {
      const depth = line.search(/\S/) / 2
      const [name = '', staff, ...positions] = line.trim().split(' ')
      const parent = above[depth - 1]
      const department = {
        id: `${prefix}${101 + at}`,
        name,
        parentId: parent?.id ?? '',
        positions: positions.length > 0 ? positions : (parent?.positions ?? []),
        staff: Number(staff),
      }
      above[depth] = department
      return department
    })
}

/** By the company's id. */
export const departments: Record<string, Department[]> = {
  [companies[0].blocId]: departmentsIn(officeTree, 'd'),
  [companies[1].blocId]: departmentsIn(tradeTree, 'e'),
}

/** Those of an organisation for which people of both companies work. */
export const projectDepartments = departmentsIn(projectTree, 'v')

/** The ids of a department and of all below it. */
export function branch(all: readonly Department[], id: string): Set<string> {
  const ids = new Set([id])
  // Each stands after the one above it.
  for (const one of all) if (ids.has(one.parentId)) ids.add(one.id)
  return ids
}
