import {useState} from 'react'
import {StyleSheet, View, type StyleProp, type ViewStyle} from 'react-native'
import {ServicePage} from '../../office/ServicePage'
import {officeDesign} from '../../ui/scale'

/** The height that an embedded page reports, as in "pageHeight:640"; undefined for any other message. */
function reportedHeight(message: string): number | undefined {
  const height = Number(message.split(':')[1] || NaN)
  return Number.isFinite(height) && height >= 0 ? height : undefined
}

/**
 * A page of another service as a block of a screen, as high as the page says. Offered to the approvals' screens; none
 * uses it today.
 */
export function ApprovalWebViewComponent({url, style}: {url: string; style?: StyleProp<ViewStyle>}) {
  const [height, setHeight] = useState(100)
  return (
    <View style={[styles.block, style, {height}]}>
      <ServicePage address={url} onMessage={message => setHeight(reportedHeight(message) ?? height)} />
    </View>
  )
}

const styles = StyleSheet.create({block: {borderRadius: officeDesign.scaleSize(32), overflow: 'hidden'}})
