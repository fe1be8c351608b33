import {Blank} from '../../ui/Blank'
import {Text} from '../../ui/Text'
import {CircleImages} from '../Assets/images'
import {CircleCommonStyles} from './styles'

const states = {
  default: '（默认）',
  fail_image: '图片加载失败',
  fail_send: '发送失败',
  no_approval: '暂无审批内容哦',
  no_develop: '正在开发中…',
  no_internet: '网络断开了',
  no_message: '暂无消息',
  no_organization: '您还没有加入组织',
  no_punch_card: '您是无需打卡群组',
  no_role: '暂无权限',
  no_schedule_today: '今天没有日程',
  no_search: '暂无搜索内容哦',
  no_sign: '暂无签到人员',
  no_work: '今天是休息日哦',
  no_page: '页面暂时找不到了',
  no_content: '暂无申请内容',
  success_commite: '提交成功',
  no_data: '暂无数据',
}

/** A picture and a text where there is nothing else to show. */
export const CircleBlankState = ({type = 'default'}: {type?: keyof typeof states}) => (
  <Blank picture={CircleImages[type]} text={<Text style={CircleCommonStyles.tipsColor}>{states[type]}</Text>} />
)
