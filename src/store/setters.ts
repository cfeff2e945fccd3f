type Setters<State, Names extends Record<string, keyof State>> = {
  [Name in keyof Names]: (value: State[Names[Name]]) => void
}

/**
 * Named setters of a state record: `{ SET_VIP: 'isVip' }` gives `SET_VIP(value)`, which stores its value in `isVip`.
 * Names of store members are an interface that others rely on: they stay, also where the app itself has no caller.
 */
export function setters<State extends object, const Names extends Record<string, keyof State>>(
  state: State,
  names: Names,
) {
  const made = Object.entries(names).map(([name, field]) => [
    name,
    (value: State[keyof State]) => {
      state[field] = value
    },
  ])
  return Object.fromEntries(made) as Setters<State, Names>
}
