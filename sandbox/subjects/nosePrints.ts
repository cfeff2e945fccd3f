/*
 * Judges nose photos, gives pets their print and takes a lost report from filing to the pet's
 * return. The steps build on each other: `entering` sets `faceId`, `sendLost` demands it and adds
 * to `lostReports`, and `comesHome` takes the report out again. `petStatus` has to move with the
 * report, to 2 on filing and back to 0 on return. Pet details and face matches are given out only
 * while a report exists.
 */
import { newId, remove, subject, time } from '../core'
import { cities } from '../data/areas'
import { doubao, findByFace, findLost, lostReports, type LostReport, similarPets } from '../data/lostPets'
import { findPet, pets } from '../data/pets'
import { isMobile } from '../data/users'

/* Nose prints: the service that reads them, the pets that have one, and those that are lost. */

/** A smaller photo, in bytes, shows no nose print. */
const LEAST = 2000
/**
 * A photo of exactly 2000 bytes still fails. Text or a missing field fails too, and the type guard
 * lets callers read `size` afterwards.
 */
const isSharp = (photo: unknown): photo is File => photo instanceof File && photo.size > LEAST
const unclear = { status: 1, contents: { msg: ['NOSE_NOT_FOUND', '没有拍清鼻纹，请靠近一些重新拍摄'] } }

const maskedName = (name: string) => name.replace(/^./, '*')
/**
 * Hides the fourth to seventh digit: 13800000000 becomes 138****0000. Text that does not begin
 * with seven digits passes unchanged.
 */
const maskedPhone = (phone: string) => phone.replace(/^(\d{3})\d{4}/, '$1****')

export default subject({
  'POST /recognition/check': ({ body, json }) => json(isSharp(body.image) ? { status: 0 } : unclear),
  'POST /recognition/search-dog': ({ body, number, json }) => {
    if (!isSharp(body.image)) return json(unclear)
    return json({
      status: 0,
      contents: { result: similarPets(number('pet_type') === 1 ? 'cat' : 'dog', body.image.size) },
    })
  },

  'POST /scrm-mini-api/pet/nose/entering': ({ me, text, refuse }) => {
    const pet = findPet(me, text('petId'))
    if (!pet) return refuse('宠物不存在')
    // The kinds 1000 and 1001 are cat and dog; anything above is turned away.
    if (pet.petKindof > 1001) return refuse('暂时只支持猫和狗录入鼻纹')
    if (pet.faceId) return refuse('这只宠物已经录入过鼻纹')
    if (!['photo1', 'photo2', 'photo3'].every(name => text(name))) return refuse('请拍摄3张鼻纹照片')
    const id = newId()
    pet.faceId = `F${id}`
    // The id is padded to eight digits: id 57 in the year 2030 ends the code with 203000000057.
    pet.petCode = `110105${time().format('YYYY')}${String(id).padStart(8, '0')}`
    return true
  },

  'POST /scrm-mini-api/pet/nose/sendLost': ({ me, body, refuse }) => {
    const wanted = (body.criteria ?? {}) as Partial<LostReport>
    const pet = findPet(me, String(wanted.petId))
    if (!pet) return refuse('宠物不存在')
    if (!pet.faceId) return refuse('请先为宠物录入鼻纹')
    // Keeps it to one report per pet, which the lookups and the removal by `petId` count on.
    if (findLost(pet.petId)) return refuse('这只宠物已经报丢')
    const { lostTime = '', lostSite = '', lostSiteCode = '', linkMan = '', linkPhone = '' } = wanted
    // Dates written as YYYY-MM-DD sort as text in calendar order, so today passes and tomorrow
    // does not. The place must be the id of a known city.
    const isComplete = lostTime <= time().format('YYYY-MM-DD') && cities.some(({ id }) => id === lostSiteCode)
    if (!isComplete || !linkMan || !isMobile(linkPhone)) return refuse('请完善报丢信息')
    // The fields are picked one by one, so other keys in the request do not end up in the report,
    // and both pet values come from the stored pet.
    lostReports.push({ petId: pet.petId, faceId: pet.faceId, lostTime, lostSite, lostSiteCode, linkMan, linkPhone })
    pet.petStatus = 2
    return true
  },
  'POST /scrm-mini-api/pet/nose/getLostInfo': ({ me, text, refuse }) => {
    const report = findLost(text('petId'))
    if (!report) return refuse('没有找到报丢信息')
    // The owner sees the contact in full; anybody else gets name and phone masked.
    if (findPet(me, report.petId)) return { ...report, lostTime: `${report.lostTime} 00:00:00` }
    return { ...report, linkMan: maskedName(report.linkMan), linkPhone: maskedPhone(report.linkPhone) }
  },
  'POST /scrm-mini-api/pet/nose/updateLostInfo': ({ me, text, refuse }) => {
    // Both must hold: the pet is the user's own, and it is reported lost.
    const report = findPet(me, text('petId')) && findLost(text('petId'))
    if (!report) return refuse('没有找到报丢信息')
    if (!text('linkMan') || !isMobile(text('linkPhone'))) return refuse('请输入正确的联系方式')
    Object.assign(report, { linkMan: text('linkMan'), linkPhone: text('linkPhone') })
    return true
  },
  'POST /scrm-mini-api/pet/nose/comesHome': ({ me, text, refuse }) => {
    const pet = findPet(me, text('petId'))
    // The removal is part of the condition, so the status is reset only if there was a report to
    // take away.
    if (!pet || !remove(lostReports, ({ petId }) => petId === pet.petId)) return refuse('没有找到报丢信息')
    pet.petStatus = 0
    return true
  },
  'POST /scrm-mini-api/pet/nose/getPetInfo': ({ text, refuse }) => {
    const pet = findLost(text('petId')) && [doubao, ...pets].find(({ petId }) => petId === text('petId'))
    if (!pet) return refuse('宠物不存在')
    const { petId, petName, petAvatar, petSex, petBirthday, petKindof, petVarietyStr, petCode, faceId, petStatus } = pet
    return { petId, petName, petAvatar, petSex, petBirthday, petKindof, petVarietyStr, petCode, faceId, petStatus }
  },
  'POST /scrm-mini-api/pet/nose/petVerify': ({ body }) =>
    ((body.verifyList ?? []) as { face_id: string; score: number }[]).flatMap(({ face_id, score }) => {
      const pet = findByFace(face_id)
      // Within `flatMap` an empty array drops the candidate, so faces that are unknown or not
      // reported lost leave no gap in the result.
      if (!pet || !findLost(pet.petId)) return []
      const { petId, petAvatar, petName, petSex, petVarietyStr } = pet
      return { petId, petAvatar, petName, petSex, petVariety: petVarietyStr, confidence: score }
    }),
})
