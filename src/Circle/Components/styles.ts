import {StyleSheet} from 'react-native'
import {colours} from '../../ui/colours'
import {phoneDesign} from '../../ui/scale'

const {scaleSize} = phoneDesign

export const CircleCommonStyles = StyleSheet.create({
  maxIcon: {width: scaleSize(25), height: scaleSize(25)},
  icon: {width: scaleSize(20), height: scaleSize(20)},
  mainColor: {color: colours.main},
  titleColor: {color: colours.title},
  contentColor: {color: colours.grey},
  tipsColor: {color: colours.tips},
  backgroundColor: {color: colours.screen},
  maxText: {fontSize: scaleSize(20), color: colours.title},
  largeText: {fontSize: scaleSize(18), color: colours.title},
  mainText: {fontSize: scaleSize(16), color: colours.title, fontWeight: 'bold'},
  contentText: {fontSize: scaleSize(14), color: colours.grey},
  minText: {fontSize: scaleSize(13), color: colours.tips},
})
