import {WebView} from 'react-native-webview'

type Props = {
  address: string
  /** texts that the page sends to the app */
  onMessage: (text: string) => void
}

/** A page of another service inside a screen. */
export function WebPage({address, onMessage}: Props) {
  return (
    <WebView
      source={{uri: address, headers: {'Cache-Control': 'no-cache'}}}
      originWhitelist={['http://*', 'https://*']}
      startInLoadingState
      onMessage={({nativeEvent}) => onMessage(nativeEvent.data)}
    />
  )
}
