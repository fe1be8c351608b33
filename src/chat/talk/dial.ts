import {Alert, Linking} from 'react-native'

/** What a phone can dial of a written number; nothing where it holds anything else. */
function numberIn(written: string): string | undefined {
  const number = written.replace(/[\s()（）-]/g, '')
  return /^\+?\d+$/.test(number) ? number : undefined
}

const cannot = (written: string): void => Alert.alert('提示', `您的设备不支持该功能，请手动拨打 ${written}`, [{text: '确定'}])

// Whether the phone can shows only by trying: since Android 11 it doesn't tell an app of the others that it has.
function openWith(scheme: string, written: string): void {
  const number = numberIn(written)
  if (number) void Linking.openURL(`${scheme}:${number}`).catch(() => cannot(written))
  else cannot(written)
}

export const dial = (written: string): void => openWith('tel', written)
export const writeTo = (written: string): void => openWith('smsto', written)
