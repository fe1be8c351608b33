/** A field of a form, as the servers describe it. */
export type Widget = {type: string; fieldName: string; titleVal: string; required: boolean; [more: string]: unknown}

/** A rule by which somebody decides. Without `when` they always do. */
export type Rule = {
  id: string
  name: string
  mode?: 1 | 2 | 3
  when?: (values: Record<string, string>) => boolean
  properties: {groupType: string; [more: string]: unknown}
}

export type Template = {
  id: string
  model: string
  group: string
  name: string
  icon: number
  /** which engine runs its model */
  engine: 'newer' | 'tree' | 'graph'
  /** the organisation to which it belongs, where that is no company */
  orgId?: string
  /** a form of its own on the web */
  page?: string
  /** the applicant may change the way */
  isFree?: boolean
  /** fields that choose the way */
  decides?: string[]
  widgets: Widget[]
  rules: Rule[]
  /** who is informed */
  copied?: (values: Record<string, string>) => string[]
}

type More = Partial<Omit<Widget, 'option'>> & {option?: string[]}

function widget(type: string, titleVal: string, fieldName: string, {option, ...more}: More = {}): Widget {
  const options = option && {option: option.map(value => ({value}))}
  return {type, titleVal, fieldName, required: false, placeholderVal: '', ...options, ...more}
}

const must = {required: true}
const ends = {dateList: [{titleVal: '开始时间'}, {titleVal: '结束时间'}]}

const leader: Rule = {id: 'leader', name: '直属上级', mode: 2, properties: {groupType: 'parent_level', nodeEndLevel: 1}}
const fixed = (id: string, name: string, people: string[], more: Partial<Rule> = {}): Rule => ({
  id,
  name,
  mode: 3,
  properties: {groupType: 'level_menber', people},
  ...more,
})
const finance = fixed('finance', '财务审批', ['王建国', '刘思雨'])

const reason = widget('textarea', '事由', 'reason', {...must, len: 200, placeholderVal: '请输入事由'})
const files = widget('upload', '附件', 'files')

/** What can be applied for. Their places are those of the kinds of application that the company has known so far. */
const known: Omit<Template, 'id' | 'model' | 'icon'>[] = [
  {
    group: '人事行政',
    name: '请假申请',
    engine: 'newer',
    isFree: true,
    decides: ['kind', 'days'],
    widgets: [
      widget('radio', '请假类型', 'kind', {...must, option: ['年假', '事假', '病假']}),
      widget('datesection', '起止日期', 'dates', {...must, ...ends}),
      widget('number', '请假天数', 'days', {...must, len: 5}),
      reason,
      files,
    ],
    rules: [
      leader,
      fixed('hr', '人事审批', ['李佳宁'], {when: ({kind}) => kind === '病假'}),
      fixed('head', '总监审批', ['林晓彤'], {when: ({days}) => Number(days) > 3}),
    ],
    copied: ({kind}) => (kind === '病假' ? ['周雅琴', '刘思雨'] : ['周雅琴']),
  },
  {
    group: '财务采购',
    name: '报销申请',
    engine: 'tree',
    isFree: true,
    decides: ['amount'],
    widgets: [
      widget('money', '报销金额', 'amount', {...must, len: 12}),
      widget('select', '费用类型', 'kind', {...must, option: ['交通', '餐饮', '住宿', '办公用品']}),
      widget('date', '发生日期', 'day', must),
      reason,
      files,
    ],
    rules: [leader, finance, fixed('head', '总经理审批', ['林晓彤'], {when: ({amount}) => Number(amount) >= 5000})],
    copied: () => ['赵明轩'],
  },
  {
    group: '财务采购',
    name: '采购申请',
    engine: 'newer',
    widgets: [widget('text', '采购物品', 'thing', {...must, len: 40}), reason],
    rules: [leader, finance],
  },
  {group: '财务采购', name: '合同审批', engine: 'graph', widgets: [widget('text', '合同名称', 'thing', must)], rules: [finance]},
  {
    group: '人事行政',
    name: '用章申请',
    engine: 'tree',
    widgets: [widget('radio', '印章类型', 'kind', {option: ['公章', '合同章']}), reason],
    rules: [leader],
  },
  {
    group: '项目协作',
    name: '立项申请',
    engine: 'newer',
    orgId: 'org-7',
    isFree: true,
    widgets: [widget('text', '项目名称', 'thing', {...must, len: 40}), reason],
    rules: [
      {id: 'lead', name: '部门负责人', mode: 2, properties: {groupType: 'level_dept_leader'}},
      {
        id: 'pick',
        name: '评审人',
        mode: 2,
        properties: {groupType: 'level_apply_select', childGroupType: 'level_dept_of_apply', nodeEndLevel: 5},
      },
    ],
  },
  {
    group: '人事行政',
    name: '加班申请',
    engine: 'newer',
    widgets: [widget('date', '加班日期', 'day', {...must, dategs: 'yyyy-mm-dd hh:mm:ss'}), reason],
    rules: [leader],
  },
  {
    group: '人事行政',
    name: '出差申请',
    engine: 'newer',
    widgets: [widget('origin', '出发地', 'from', must), widget('destination', '目的地', 'to', must), reason],
    rules: [
      {
        id: 'pick',
        name: '自选审批人',
        mode: 2,
        properties: {groupType: 'level_apply_select', childGroupType: 'level_all', nodeEndLevel: 0},
      },
    ],
  },
  {group: '财务采购', name: '付款申请', engine: 'newer', page: '/business/payment?clientId=client-2', widgets: [], rules: []},
  {
    group: '人事行政',
    name: '入职审批',
    engine: 'newer',
    widgets: [
      widget('text', '姓名', 'name', {...must, len: 20, placeholderVal: '请输入姓名'}),
      widget('text', '手机号', 'phone', {...must, len: 11}),
      widget('text', '身份证', 'card', {len: 18}),
      widget('textarea', '个人简介', 'about', {len: 200}),
      widget('number', '工龄', 'years', {len: 2}),
      widget('money', '月薪', 'pay', {len: 10}),
      widget('radio', '性别', 'sex', {option: ['男', '女']}),
      widget('select', '岗位', 'job', {option: ['前端工程师', '产品经理', '会计']}),
      widget('checkbox', '入职当天要备好的办公设备（行政会提前一天放到工位上）', 'things', {
        option: ['笔记本电脑', '显示器', '工位电话'],
      }),
      widget('date', '入职日期', 'day', must),
      widget('datesection', '试用期', 'trial', ends),
      widget('origin', '现居住地', 'home'),
      widget('destination', '办公地点', 'place'),
      widget('link', '员工手册', 'book', {
        linkName: '查看员工手册',
        h5LinkUrl: 'https://example.com/handbook',
        pcLinkUrl: 'https://example.com/handbook',
      }),
      widget('explain', '填写说明', 'note', {chooseItem: '请如实填写，提交后由人事核对。'}),
      widget('upload', '证件照片', 'files', must),
    ],
    rules: [leader, fixed('hr', '人事审批', ['李佳宁', '周雅琴'], {mode: 2})],
  },
]

export const templates: Template[] = known.map((one, at) => ({...one, id: `template-${at}`, model: `model-${at}`, icon: at}))
