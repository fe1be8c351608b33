import {claim, store, stored} from '../../device/storage'
import {Failure, granted} from '../../http/envelope'
import {recordsOf, textOf, wordOf} from '../../text/json'
import {ApprovalApi} from '../api'
import {ApprovalSessionStore} from '../session'

/** What can be applied for. */
export type ApprovalTemplateEntry = {
  templateId: string
  templateName: string
  picture: string
  /** its own form on the web */
  h5Url: string
  custModelType: unknown
  apprevalId: string
}

export type ApprovalTemplateGroup = {templateGroupName: string; templateList: readonly ApprovalTemplateEntry[]}

const readEntry = (record: Record<string, unknown>): ApprovalTemplateEntry => ({
  templateId: wordOf(record.templateId),
  templateName: textOf(record.templateName),
  // Several may stand there; the first is the template's own.
  picture: textOf(record.templateImage).split(',')[0] ?? '',
  h5Url: textOf(record.h5Url).replace(/\s/g, ''),
  custModelType: record.custModelType,
  apprevalId: wordOf(record.apprevalId),
})

const readGroup = (record: Record<string, unknown>): ApprovalTemplateGroup => ({
  templateGroupName: textOf(record.templateGroupName),
  templateList: recordsOf(record.templateList)
    .map(readEntry)
    .filter(({templateId}) => templateId),
})

export const findOrganisations = () =>
  ApprovalApi.admOrgInfoFindOrgByOpenId({openId: ApprovalSessionStore.userInfo.platformOpenId})

const owner = (): string => {
  const {userId, companyId} = ApprovalSessionStore.userInfo
  return `${userId} ${companyId}`
}

/** What this user was offered last in this company. */
export function knownCatalogue(): ApprovalTemplateGroup[] | undefined {
  claim('applyTemplates', owner())
  const groups = stored('applyTemplates')
  return groups.length > 0 ? groups.map(readGroup) : undefined
}

/** The organisations come first: what they offer is listed with what the company does. */
export async function loadCatalogue(): Promise<{data: ApprovalTemplateGroup[]}> {
  const {companyId} = ApprovalSessionStore.userInfo
  const mine = owner()
  const found = await findOrganisations()
  if (found.lost) throw new Failure(found)
  const orgIds = found.done ? recordsOf(found.data).map(({virtualOrgId}) => wordOf(virtualOrgId)) : []
  const {data} = await granted(
    ApprovalApi.queryApplyTemplates({
      companyId,
      templateName: '',
      orgType: orgIds.length > 0 ? 'virtual' : 'entity',
      orgId: orgIds.join(','),
    }),
  )
  const groups = recordsOf(data)
  if (mine === owner()) {
    claim('applyTemplates', mine)
    store('applyTemplates', groups)
  }
  return {data: groups.map(readGroup)}
}

/**
 * While the first group is arranged, a tap moves a template: out of another group to its end, or back to where the
 * server has it.
 */
export function moved(
  groups: readonly ApprovalTemplateGroup[],
  served: readonly ApprovalTemplateGroup[],
  from: number,
  entry: ApprovalTemplateEntry,
): ApprovalTemplateGroup[] {
  const home = served.findLastIndex(({templateList}) => templateList.some(({templateId}) => templateId === entry.templateId))
  const to = from === 0 ? home : 0
  return groups.map((group, at) => {
    const others = group.templateList.filter(({templateId}) => templateId !== entry.templateId)
    if (at === from) return {...group, templateList: others}
    return at === to ? {...group, templateList: [...others, entry]} : group
  })
}
