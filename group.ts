import {GroupDataCache} from './src/Group/GroupDataCache'
import {notBuilt} from './src/hostpage/notBuilt'
import {startPackage} from './src/hostpage/startPackage'

const group = notBuilt('ToastExample', 'back')

GroupDataCache.init()

startPackage({
  scalesFonts: true,
  components: {UserSetting: group, GroupDetail: group, GroupNoticeList: group, MyApp: group},
})
