import {Image, StyleSheet} from 'react-native'
import {pickedIn, type ChangeFiles} from '../../files/uploads'
import {FieldCard} from '../../form/editors'
import {askUser} from '../../hostpage/ask'
import {openOnHost} from '../../hostpage/openOnHost'
import {recordOf} from '../../text/json'
import {Remove} from '../../ui/Remove'
import {officeDesign} from '../../ui/scale'
import {approvalFiles} from '../files'
import type {AttachmentRecord} from '../records'

/** Has the user sign on the host's pad, and stores the picture of it. */
export async function askToSign(change: ChangeFiles<AttachmentRecord>): Promise<void> {
  const answer = await askUser('EventSignImage', () => openOnHost('VrnApprovalModule', 'callSignNotification'))
  const [picture] = pickedIn(recordOf(answer).images)
  if (picture) await approvalFiles.add([{path: picture.path, name: `${Date.now()}.png`}], change)
}

type Props = {signature: AttachmentRecord; remove: () => void}

export const SignatureField = ({signature, remove}: Props) => (
  <FieldCard title="签名" tool={<Remove name="签名" onPress={remove} />}>
    <Image accessibilityLabel="签名图片" source={{uri: signature.filePath}} resizeMode="contain" style={styles.picture} />
  </FieldCard>
)

const {scaleSize} = officeDesign

const styles = StyleSheet.create({
  picture: {height: scaleSize(200)},
})
