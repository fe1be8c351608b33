import {notBuilt} from './src/hostpage/notBuilt'
import {startPackage} from './src/hostpage/startPackage'

const chat = notBuilt('CustomerModule', 'back')

startPackage({scalesFonts: true, components: {customerServerHrm: chat, hrmApp: chat}})
