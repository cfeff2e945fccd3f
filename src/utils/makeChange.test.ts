import { expect, it } from 'vitest'
import { addingTo, makeChange } from './makeChange'

const lost = { message: 'Network Error', response: {} }

interface Pet {
  id: number
  name: string
}

const shown = (name: string) => name.split('·')[0]

/** A phone with the list that it has read, and a service that goes on without it. */
function start() {
  const service: Pet[] = [{ id: 1, name: '糯米' }]
  let known = [...service]
  let isListBroken = false
  const add = addingTo<string>({
    ids: () => known.map(({ id }) => id),
    reload: () => {
      if (!isListBroken) known = service.map(pet => ({ ...pet }))
      return Promise.resolve(!isListBroken)
    },
    // as lists do, it shows less than is stored
    isStored: (name, id) => known.some(pet => pet.id === id && shown(pet.name) === shown(name)),
    correct: (name, id) =>
      Promise.resolve(
        Object.assign(
          service.find(pet => pet.id === id)!,
          { name },
        ),
      ),
  })
  const keep = (name: string) => service.push({ id: service.length + 1, name })
  return {
    names: () => service.map(({ name }) => name),
    /** another phone adds one */
    keep,
    /** the user adds one; its answer is lost, after it was kept or before */
    lose: (name: string, isKept: boolean, list = true) => {
      isListBroken = !list
      return add(name, () => {
        if (isKept) keep(name)
        return Promise.reject<object>(lost)
      })
    },
    save: (name: string) => {
      isListBroken = false
      return add(name, () => Promise.resolve({ code: 200, id: keep(name) }))
    },
  }
}

it('finds what was added although its answer was lost', async () => {
  const { lose, names } = start()
  expect(await lose('可乐', true)).toEqual({ id: 2 })
  expect(names()).toEqual(['糯米', '可乐'])
})

it('does not take what another phone has added for what was sent', async () => {
  const { keep, lose, save, names } = start()
  keep('豆包')
  expect(await lose('可乐', false)).toBeUndefined()
  await save('可乐')
  expect(names()).toEqual(['糯米', '豆包', '可乐'])
})

it.each([
  ['as it was', '可乐'],
  ['corrected meanwhile', '小可乐'],
  ['corrected in what the list does not show', '可乐·公'],
])('adds one entry only when the user tries again, %s, after neither answer nor list came', async (_, name) => {
  const { lose, save, names } = start()
  expect(await lose('可乐', true, false)).toBeUndefined()
  expect(await save(name)).toEqual({ id: 2 })
  expect(names()).toEqual(['糯米', name])
})

it.each([
  ['lost, and the change is there', lost, true, true],
  ['lost, and the change is not there', lost, false, undefined],
  ['a refusal, since another phone has made the change', { code: 400, message: '宠物不存在' }, true, true],
  ['a refusal that holds', { code: 400, message: '宠物正在住院' }, false, undefined],
  ['for a user who has left', { ...lost, left: true }, true, undefined],
])('when the answer to a change is %s, the page follows what holds', async (_, reason, isThere, result) => {
  expect(await makeChange(Promise.reject<object>(reason), () => Promise.resolve(isThere))).toBe(result)
})
