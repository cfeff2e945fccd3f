import type { Id } from '@/utils/wire'
import { findDiff, relation } from '../differences'

/** A pet as a hospital has recorded it. */
export interface MergePetRecord {
  thirdPetId: string
  petName?: string
  varietyTxt?: string
  variety?: Id
  age?: Id
  /** 0 unknown, 1 male, 2 female */
  petGender?: number
  /** 1000 cat, 1001 dog, 1002 other */
  kindOf: number
  relation: number
  source?: Id
  orgName?: string
  /** the user says that it is somebody else's */
  notMe?: boolean
  checked?: boolean
}
export type PetField = 'petName' | 'age' | 'petGender' | 'variety'
export interface PetStep {
  name: PetField
  values: Id[]
}

export const isOwn = (pet: MergePetRecord) => pet.relation === relation.OWN

export const linkOf = ({ thirdPetId: targetId, source, relation }: MergePetRecord) => ({ targetId, source, relation })
export type MergedPet = Omit<MergePetRecord, 'notMe' | 'checked'> & { link: ReturnType<typeof linkOf>[] }

/** The pet that several records stand for, with the data of one of them. */
export function petOf(base: MergePetRecord, records: MergePetRecord[]): MergedPet {
  const facts = { ...base }
  delete facts.notMe
  delete facts.checked
  return { ...facts, link: records.filter(record => !isOwn(record)).map(linkOf) }
}

/** Why the chosen records cannot be merged, or nothing. */
export function validateChoice(chosen: MergePetRecord[]) {
  if (chosen.length < 2) return '必须选中两个以上合并!'
  return chosen.filter(isOwn).length > 1 ? '选中了多个已合并的宠物!' : ''
}

/** Several records as one pet, with the fields in which they differ. */
export function mergeRecords(chosen: MergePetRecord[]): { pet: MergedPet; steps: PetStep[] } {
  const pet = petOf(chosen.find(isOwn) ?? chosen[0]!, chosen)
  const steps: PetStep[] = []
  const fields: PetField[] = ['petName', 'age', 'petGender', 'variety']
  for (const { name, values } of findDiff<MergePetRecord, PetField>(chosen, fields)) {
    if (values.length > 1) steps.push({ name, values: values as Id[] })
    else if (values.length) Object.assign(pet, { [name]: values[0] })
  }
  return { pet, steps }
}

/** What becomes of records that were not merged: each is a pet of its own, or not the user's. */
export function decideRest(records: MergePetRecord[]) {
  const open = records.filter(record => !isOwn(record))
  return {
    details: open.filter(({ notMe }) => !notMe).map(record => petOf(record, [record])),
    noLink: open.filter(({ notMe }) => notMe).map(linkOf),
  }
}
