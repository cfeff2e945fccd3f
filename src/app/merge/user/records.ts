import { findDiff, relation } from '../differences'

/** A person as a hospital has recorded them. */
export interface MergeUserRecord {
  id: string
  name?: string
  /** 0 undisclosed, 1 male, 2 female */
  sex?: number
  relation: number
  targetId?: string
  orgName?: string
  /** the user says that it is somebody else */
  notMe?: boolean
}

export type UserField = 'name' | 'sex'
export type UserDetail = { name?: string; sex?: number }

export const isOwn = (record: { relation: number }) => record.relation === relation.OWN

/** Sorts the records into the user's and others. `detail` holds what all agree on, `steps` what the user has to decide. */
export function sortRecords(records: MergeUserRecord[]) {
  const own = records.find(isOwn)
  const detail: UserDetail = own ? { name: own.name, sex: own.sex } : {}
  const noLink = records.filter(record => !isOwn(record) && record.notMe)
  const link = records.filter(record => isOwn(record) || !record.notMe)
  const steps: { name: UserField; values: (string | number)[] }[] = []
  if (link.length === 1 && !own) Object.assign(detail, { name: link[0]!.name, sex: link[0]!.sex })
  if (link.length > 1) {
    for (const { name, values } of findDiff<MergeUserRecord, UserField>(link, ['name', 'sex'])) {
      if (values.length > 1) steps.push({ name, values: values as (string | number)[] })
      else if (values.length) Object.assign(detail, { [name]: values[0] })
    }
  }
  return { detail, steps, noLink, link: link.filter(record => !isOwn(record)) }
}
