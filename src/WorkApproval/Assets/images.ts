import {officePictures, undrawn} from '../../office/pictures'
import {pictures} from '../../ui/pictures/pictures'

const ApprovalImagesCommon = pictures({
  ...officePictures,
  cancelCuiBan: require('../../ui/Assets/office/cancelCuiBan.png'),
  yuYin_white: require('../../ui/Assets/office/yuYin_white.png'),
  reject: require('../../ui/Assets/office/reject.png'),
  cexiao: require('../../ui/Assets/office/cexiao.png'),
  approval_end: require('../../ui/Assets/office/approval_end.png'),
  toTopTriangle: require('../../ui/Assets/office/toTopTriangle.png'),
  shouye_del: require('../../ui/Assets/office/shouye_del.png'),
  launch: require('../../ui/Assets/office/shenpi_faqi.png'),
  submit: require('../../ui/Assets/office/shenpi_tijiao.png'),
  copyToMe: require('../../ui/Assets/office/shenpi_shenpi.png'),
  statistics: require('../../ui/Assets/office/shenpi_tongji.png'),
  triangle_gray: require('../../ui/Assets/office/triangle_gray.png'),
  backgroundTop: require('../../ui/Assets/office/backgroundTop.png'),
  staticBackgroundTop: require('../../ui/Assets/office/staticBackgroundTop.png'),
  staticNavBackground: require('../../ui/Assets/office/staticNavBackground.png'),
  yishenpi: require('../../ui/Assets/office/yishenpi.png'),
  chaosong: require('../../ui/Assets/office/chaosong.png'),
  daishenpi: require('../../ui/Assets/office/daishenpi.png'),
  wfaqi: require('../../ui/Assets/office/wofaqi.png'),
  shujuzonglan: require('../../ui/Assets/office/shujuzonglan.png'),
  approval_rate: require('../../ui/Assets/office/approval_rate.png'),
  approval_time: require('../../ui/Assets/office/approval_time.png'),
  approval_type_account: require('../../ui/Assets/office/approval_type_account.png'),
  rank1: require('../../ui/Assets/office/rank1.png'),
  rank2: require('../../ui/Assets/office/rank2.png'),
  rank3: require('../../ui/Assets/office/rank3.png'),
  batch: require('../../ui/Assets/office/batch.png'),
  showUnread: require('../../ui/Assets/office/showUnread.png'),
  showUnreadActive: require('../../ui/Assets/office/showUnreadActive.png'),
  right_icon: require('../../ui/Assets/office/right_icon.png'),
  radio_checked: require('../../ui/Assets/office/radio_checked.png'),
  checkedIcon: require('../../ui/Assets/office/checkedIcon.png'),
  sel_peo_rightIcon: require('../../ui/Assets/office/sel_peo_rightIcon.png'),
  add_smail: require('../../ui/Assets/office/add_smail.png'),
  ...undrawn(
    'tree', 'shenpi_addBigImage', 'search_white', 'bg_topBar_short', 'background', 'bg_short_down', 'checkAll',
    'checkAllActive', 'cardBatchUnselected', 'cardBatchSelected', 'detailTop', 'detailDown', 'newDetailDown',
  ),
})

/** The approvals' pictures by name. */
export const ApprovalImages = {Common: ApprovalImagesCommon}
