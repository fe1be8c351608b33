import type {ComponentProps} from 'react'
import {StyleSheet, View} from 'react-native'
import {WebPage} from '../device/webPage'
import {Failure, noNetwork} from '../http/envelope'
import {Blank} from '../ui/Blank'
import {colours} from '../ui/colours'

const unreached = new Failure({message: noNetwork})

/** A page of another service. Where it can't be reached, that is said as everywhere else. */
export const ServicePage = (page: Omit<ComponentProps<typeof WebPage>, 'failed'>) => (
  <WebPage
    {...page}
    failed={again => (
      <View style={styles.over}>
        <Blank failed={unreached} again={again} />
      </View>
    )}
  />
)

const styles = StyleSheet.create({over: {...StyleSheet.absoluteFill, backgroundColor: colours.white}})
