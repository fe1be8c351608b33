import {useImperativeHandle, useRef, type ReactElement, type Ref} from 'react'
import {WebView} from 'react-native-webview'
import {isWebPage, mayTalk} from '../text/addresses'

export type PageHandle = {
  /** runs a script in the page; what it has to say comes as a message */
  run: (script: string) => void
}

type Props = {
  ref?: Ref<PageHandle>
  address: string
  /** whose pages may be shown here and may talk with the app; without it every page of the web */
  origins?: string[]
  /** texts that the page sends to the app */
  onMessage: (text: string) => void
  onLoad?: () => void
  /** what stands over a page that couldn't be reached; `again` tries it once more */
  failed?: (again: () => void) => ReactElement
}

/** A page of another service inside a screen. It leads to other pages, never out into other apps. */
export function WebPage({ref, address, origins, onMessage, onLoad, failed}: Props) {
  const view = useRef<WebView>(null)
  const may = (url: string) => (origins ? mayTalk(url, origins) : isWebPage(url))
  useImperativeHandle(ref, () => ({run: script => view.current?.injectJavaScript(`${script};true`)}), [])
  return (
    <WebView
      ref={view}
      source={{uri: address, headers: {'Cache-Control': 'no-cache'}}}
      // What this list refuses is handed to other apps, so it lets all through to the next question.
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={({url, isTopFrame}) => isTopFrame === false || may(url)}
      startInLoadingState
      renderError={failed && (() => failed(() => view.current?.reload()))}
      onLoad={onLoad}
      onMessage={({nativeEvent: {url, data}}) => {
        if (may(url)) onMessage(data)
      }}
    />
  )
}
