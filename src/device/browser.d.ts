declare module 'react-native-web/dist/exports/createElement' {
  export {unstable_createElement as default} from 'react-native-web'
}
declare module 'react-native-web/dist/exports/Image' {
  export {Image as default} from 'react-native-web'
}
declare module 'react-native-web/dist/exports/StyleSheet' {
  export {StyleSheet as default} from 'react-native-web'
}
