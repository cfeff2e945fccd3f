import { defineStore } from 'pinia'
import { contentState } from './root/content'
import { deviceState } from './root/device'
import { handoverState } from './root/handover'
import { memberState } from './root/member'
import { petState } from './root/pets'
import { trailState } from './root/trail'
import { newUser, userState } from './root/user'

/** State that pages of every kind share. Each subject stands in a file of its own; to pages it is one store. */
export const useRootStore = /* @__PURE__ */ defineStore('root', () => {
  const user = newUser()
  const member = memberState(user)
  const pets = petState(user)
  return {
    ...userState(user, { member, pets }),
    ...member,
    ...pets,
    ...deviceState(),
    ...contentState(),
    ...trailState(user),
    ...handoverState(),
  }
})
