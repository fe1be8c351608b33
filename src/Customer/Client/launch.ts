import type {Launch} from '../../chat/core'
import {readChatLaunch} from '../../chat/launch'
import type {Sent} from '../../hostpage/launches'
import {isRecord, textOf, wordOf} from '../../text/json'

/** A product: its picture and three lines, the name, the price and a detail. */
export type ProductCard = {pic: string; url: string; desc: string[]}

export type ClientLaunch = Launch & {cardInfo?: ProductCard}

export const readClientLaunch = (sent: Sent): ClientLaunch => ({
  ...readChatLaunch(sent),
  ...(isRecord(sent.cardInfo) && {
    cardInfo: {
      pic: textOf(sent.cardInfo.pic),
      url: textOf(sent.cardInfo.url),
      desc: Array.isArray(sent.cardInfo.desc) ? sent.cardInfo.desc.map(wordOf) : [],
    },
  }),
})
