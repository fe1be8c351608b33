import {groupComponents} from './src/Group/components'
import {GroupDataCache} from './src/Group/GroupDataCache'
import {packages} from './src/Group/packages'
import {startPackage} from './src/hostpage/startPackage'

GroupDataCache.init()

startPackage({scalesFonts: true, components: groupComponents(packages.group)})
