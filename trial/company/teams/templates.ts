/** A field as the servers keep it in a report; what the app doesn't know goes along. */
export type Field = {type: string; fieldName: string; titleVal: string; required: boolean; [more: string]: unknown}

/**
 * `cycle` is 1 for daily, 2 for weekly and 3 for monthly reports. Rules and reports refer to a
 * template by `id`.
 */
export type Template = {id: string; name: string; cycle: 1 | 2 | 3; icon: string; colour: string; fields: Field[]}

/**
 * What `field` treats specially is `required` and `option`; the others are copied onto the field
 * as they are.
 */
type More = {required?: boolean; option?: string[]; dateList?: object[]; businessId?: string}

/**
 * Counts through all templates, not within one: the first has `field_1` to `field_4`, and the
 * second starts at `field_5`. Inserting or moving a field therefore renames those after it, and
 * values stored under the old names no longer match.
 */
let last = 0
function field(type: string, titleVal: string, {required = false, option, ...more}: More = {}): Field {
  last += 1
  // Each choice starts unselected. Without choices this is undefined, and spreading it leaves the
  // field with no `option` key at all.
  const options = option && {option: option.map(value => ({value, isSelct: false}))}
  // An upload starts with an empty list because it holds several files, other types with empty
  // text. `more` comes last, so it can replace these defaults.
  return {
    type,
    fieldName: `field_${last}`,
    titleVal,
    required,
    fieldVal: type === 'upload' ? [] : '',
    grid: 12,
    ...options,
    ...more,
  }
}

/**
 * Shared by many fields, which is possible because `field` only reads it.
 */
const must = {required: true}
/**
 * One end of a `datesection`, with a title and value of its own; each call makes a new object, so
 * the two ends don't share a value.
 */
const end = (titleVal: string) => ({titleVal, fieldVal: '', placeholderVal: '请选择'})

/** What the company reports on. Between them they hold every kind of field. */
export const templates: Template[] = [
  {
    id: 't1',
    name: '日报',
    cycle: 1,
    icon: '日',
    colour: '#3770EB',
    fields: [
      field('textarea', '今日完成工作', must),
      field('textarea', '明日工作计划'),
      field('explain', '需要协调的事项'),
      field('upload', '附件'),
    ],
  },
  {
    id: 't2',
    name: '周报',
    cycle: 2,
    icon: '周',
    colour: '#12A989',
    fields: [
      field('textarea', '本周工作总结', must),
      field('textarea', '下周工作计划', must),
      field('radio', '本周目标', {option: ['已达成', '部分达成', '未达成']}),
      field('upload', '附件'),
    ],
  },
  {
    id: 't3',
    name: '月报',
    cycle: 3,
    icon: '月',
    colour: '#F58A1F',
    fields: [field('textarea', '本月工作总结', must), field('date', '总结会议'), field('upload', '附件')],
  },
  {
    id: 't4',
    name: '项目日报',
    cycle: 1,
    icon: '项',
    colour: '#7357E0',
    fields: [
      field('text', '项目名称', must),
      field('textarea', '今日进展', must),
      field('explain', '风险说明', must),
      field('number', '投入工时', must),
      field('money', '产生费用', must),
      field('radio', '进度状态', {...must, option: ['正常', '提前', '延期']}),
      field('select', '项目阶段', {...must, option: ['立项', '设计', '开发', '测试', '上线']}),
      field('checkbox', '参与部门', {...must, option: ['产品部', '研发中心', '市场部', '客户服务部 热线']}),
      field('date', '预计完成日期', must),
      field('datesection', '驻场时间', {...must, dateList: [end('开始日期'), end('结束日期')]}),
      field('upload', '现场照片', must),
      field('upload', '验收文件'),
    ],
  },
  {
    id: 't5',
    name: '销售周报',
    cycle: 2,
    icon: '销',
    colour: '#1F9BD1',
    fields: [
      field('readOnly', '客户跟进', {...must, businessId: 'crm-1'}),
      field('textarea', '重点客户', must),
      field('destination', '拜访地点', must),
    ],
  },
]

/**
 * Takes the id as text and gives undefined for an unknown one, which callers have to handle.
 */
export const templateBy = (id: unknown): Template | undefined => templates.find(one => one.id === String(id))

/**
 * The icon and colour go into the markup unescaped, so they must hold no characters that are
 * special in XML. The `#` of a colour is fine only because `infoOf` encodes the whole drawing;
 * left bare in a data URL, it would begin a fragment and cut the picture off.
 */
const drawn = ({icon, colour}: Template): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96"><rect width="96" height="96" rx="24" fill="${colour}"/>` +
  `<text x="48" y="64" text-anchor="middle" font-family="sans-serif" font-size="46" fill="#fff">${icon}</text></svg>`

/** As the servers list it. */
export const infoOf = (template: Template) => ({
  templateId: template.id,
  templateName: template.name,
  templateImage: `data:image/svg+xml,${encodeURIComponent(drawn(template))}`,
  commitCycle: template.cycle,
})
