import {registerComponents} from './src/device/components'

registerComponents({
  circle: () => require('./src/Circle/routes').default,
})
