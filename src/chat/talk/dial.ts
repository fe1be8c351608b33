import {Alert, Linking} from 'react-native'

/** What a phone can dial of a written number; nothing where it holds anything else. */
function numberIn(written: string): string | undefined {
  const number = written.replace(/[\s()（）-]/g, '')
  return /^\+?\d+$/.test(number) ? number : undefined
}

const cannot = (written: string): void => Alert.alert('提示', `您的设备不支持该功能，请手动拨打 ${written}`, [{text: '确定'}])

export async function dial(written: string): Promise<void> {
  const number = numberIn(written)
  const can = number !== undefined && (await Linking.canOpenURL(`tel:${number}`).catch(() => false))
  if (can) await Linking.openURL(`tel:${number}`).catch(() => cannot(written))
  else cannot(written)
}

export function writeTo(written: string): void {
  const number = numberIn(written)
  if (number) void Linking.openURL(`smsto:${number}`).catch(() => cannot(written))
  else cannot(written)
}
