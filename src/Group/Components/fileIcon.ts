import type {ImageSourcePropType} from 'react-native'
import {iconKinds, kindByEnding} from '../../text/fileKinds'
import {GroupImages} from '../assets/images'

const {word, excel, ppt, pdf, txt, rar, otherFile} = GroupImages.ChatRoom
const icons: Partial<Record<string, ImageSourcePropType>> = {word, excel, ppt, pdf, txt, rar}

export const fileIcon = (name = ''): ImageSourcePropType => icons[kindByEnding(name, iconKinds, 'txt')] ?? otherFile
