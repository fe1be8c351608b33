import type {ImageSourcePropType} from 'react-native'
import {fileIcons} from '../files/icons'
import {pictures} from '../ui/pictures/pictures'

/** Names that no screen draws. One plain picture stands for them all. */
export function undrawn<Name extends string>(...names: Name[]): Record<Name, ImageSourcePropType> {
  const plain = require('../ui/Assets/office/neutral.png')
  return Object.fromEntries(names.map(name => [name, plain])) as Record<Name, ImageSourcePropType>
}

/** The pictures that approvals and reports have alike. */
export const officePictures = pictures({
  ...fileIcons,
  people: require('../ui/Assets/office/people.png'),
  addImg: require('../ui/Assets/office/addImg.png'),
  global_ic_round_check_n: require('../ui/Assets/office/global_ic_round_check_n.png'),
  check_selected: require('../ui/Assets/office/check_selected.png'),
  circuit_btn_del: require('../ui/Assets/office/circuit_btn_del.png'),
  shenpi_close: require('../ui/Assets/office/shenpi_close.png'),
  bigDownIcon: require('../ui/Assets/office/bigDownIcon.png'),
  bigUpIcon: require('../ui/Assets/office/bigUpIcon.png'),
  starIcon: require('../ui/Assets/office/starIcon.png'),
  approval_header: require('../ui/Assets/office/approval_header.png'),
  approval_pass: require('../ui/Assets/office/approval_pass.png'),
  approval_zhuanjiao: require('../ui/Assets/office/approval_zhuanjiao.png'),
  upLoadIcon: require('../ui/Assets/office/upLoadIcon.png'),
  ic_search_close_grey: require('../ui/Assets/office/ic_search_close_grey.png'),
  ic_head_company: require('../ui/Assets/office/ic_head_company.png'),
  ic_more_line_grey: require('../ui/Assets/office/ic_more_line_grey.png'),
  ic_approval_popup_delete: require('../ui/Assets/office/ic_approval_popup_delete.png'),
  yuYin: require('../ui/Assets/office/yuyin.png'),
  sms: require('../ui/Assets/office/sms.png'),
  notice: require('../ui/Assets/office/notice.png'),
  sms_white: require('../ui/Assets/office/sms_white.png'),
  notice_white: require('../ui/Assets/office/notice_white.png'),
  search_gray: require('../ui/Assets/office/search_gray.png'),
  search_delete_grey: require('../ui/Assets/office/search_delet_grey.png'),
  delete_history: require('../ui/Assets/office/delete_history.png'),
  icon_upload_del: require('../ui/Assets/office/icon_upload_del.png'),
  reset: require('../ui/Assets/office/refresh.png'),
  show_more: require('../ui/Assets/office/show_more.png'),
  show_more2: require('../ui/Assets/office/show_more2.png'),
  search_close: require('../ui/Assets/office/search_close.png'),
  default_noNews: require('../ui/Assets/office/default_unnews.png'),
  icon_arrow_righ: require('../ui/Assets/office/icon_arrow_righ.png'),
  contactDeleImg: require('../ui/Assets/office/contactDeleImg.png'),
  last: require('../ui/Assets/office/last.png'),
  next: require('../ui/Assets/office/next.png'),
  contact_up: require('../ui/Assets/office/contact_up.png'),
  back: require('../ui/Assets/office/approval_nav_back_white.png'),
  back_black: require('../ui/Assets/office/back_black.png'),
  moreDetail: require('../ui/Assets/office/moreDetail.png'),
  ...undrawn(
    'left', 'tab1', 'tab1Active', 'tab2', 'tab2Active', 'tab3', 'tab3Active', 'tab4', 'tab4Active', 'addActive',
    'search', 'paixu', 'shaixuan', 'global_ic_search', 'global_btn_close_circle', 'shenpi_add', 'wenjian', 'downIcon',
    'upIcon', 'approval_jiedian', 'nav_search_white', 'Icons_back_black', 'default_person', 'triangle',
  ),
})
