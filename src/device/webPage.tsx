import {useImperativeHandle, useRef, type ReactElement, type Ref} from 'react'
import {WebView} from 'react-native-webview'
import {isWebPage} from '../text/addresses'

export type PageHandle = {
  /** runs a script in the page; what it has to say comes as a message */
  run: (script: string) => void
}

type Props = {
  ref?: Ref<PageHandle>
  address: string
  /** texts that the page sends to the app */
  onMessage: (text: string) => void
  /** what stands over a page that couldn't be reached; `again` tries it once more */
  failed?: (again: () => void) => ReactElement
}

/** A page of another service inside a screen. It leads to other pages, never out into other apps. */
export function WebPage({ref, address, onMessage, failed}: Props) {
  const view = useRef<WebView>(null)
  useImperativeHandle(ref, () => ({run: script => view.current?.injectJavaScript(`${script};true`)}), [])
  return (
    <WebView
      ref={view}
      source={{uri: address, headers: {'Cache-Control': 'no-cache'}}}
      // What this list refuses is handed to other apps, so it lets all through to the next question.
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={({url, isTopFrame}) => isTopFrame === false || isWebPage(url)}
      startInLoadingState
      renderError={failed && (() => failed(() => view.current?.reload()))}
      onMessage={({nativeEvent: {url, data}}) => {
        if (isWebPage(url)) onMessage(data)
      }}
    />
  )
}
