import type {ImageSourcePropType} from 'react-native'
import {askAgain, useAnswer} from '../../http/useAnswer'
import {ReportApi} from '../api'
import {ReportImages} from '../Assets/images'
import {useOpenPage} from '../openPage'
import type {Link} from '../records'
import {ReportSessionStore} from '../session'
import {withTicket} from '../WebPages/ticket'
import {useOpenWebPage} from '../WebPages/useOpenWebPage'

const {Common} = ReportImages

/** The links that the app has a picture for. Others are kept, and shown without one. */
export const linkIcons: Record<string, ImageSourcePropType> = {
  reportSort: Common.ic_tab_xhb,
  reportSchedule: Common.Report_schedule,
  manageTeam: Common.team_manager,
  teamReport: Common.statictics,
  setting: Common.setting,
}

const key = ['report links']

/** Sent without waiting for anything, so that the links can be asked for ahead of the feed. */
export const askForLinks = () => ReportApi.getNavTemplateList({userId: ReportSessionStore.userInfo.userId})

export const useLinks = () => useAnswer(key, askForLinks)

export const askLinksAgain = (): void => askAgain(key)

/** Opens what a link leads to: a screen of the app, or a web page that knows the user by a ticket. */
export function useOpenLink() {
  const open = useOpenPage()
  const openPage = useOpenWebPage()
  return ({appPath, appName, h5Url}: Link): void => {
    const inChannel = !!ReportSessionStore.channel
    if (appPath === 'setting') open('Setting')
    else if (appPath === 'manageTeam') open('manageTeam')
    else if (appPath === 'teamReport' && inChannel) open('ReportStatistics')
    else if (appPath === 'reportSchedule' && inChannel) open('ReportSchedule')
    else openPage(async () => ({title: appName, url: await withTicket(h5Url), link: h5Url}))
  }
}
