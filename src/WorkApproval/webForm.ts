import {textOf, wordOf} from '../text/json'
import {ApprovalSessionStore} from './session'

/**
 * The web page on which an application is filled in; empty where our own form serves. Models that are graphs have one at
 * the server itself.
 */
export function webFormOf({custModelType, h5Url, templateId, apprevalId}: Record<string, unknown>): string {
  if (wordOf(custModelType) !== '0') return textOf(h5Url)
  const [template, approval] = [templateId, apprevalId].map(id => encodeURIComponent(wordOf(id)))
  const site = ApprovalSessionStore.host.replace(/\/api\/?$/, '')
  return `${site}#/vacationDetails?templateId=${template}&apprevalId=${approval}&channel=20`
}
