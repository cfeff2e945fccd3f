/** Entries under an index letter. The type "custom" makes it the place for the caller's own content. */
export interface IndexSection<Entry = unknown> {
  letter: string
  data: Entry[]
  type?: string
}

export interface IndexRow<Entry = unknown> {
  /** the section's letter */
  key: string
  name: string
  type?: string
  item: Entry
  checked: boolean
}

// digits before letters; what is neither comes last
const rank = (letter: string) => {
  const value = parseInt(letter, 36)
  return Number.isNaN(value) ? 36 : value
}

/** Groups records by letter: the letters in order, the entries of each as they came. */
export function sectionsByLetter<Item extends { letter: string }, Entry>(items: Item[], entry: (item: Item) => Entry) {
  const sections = new Map<string, IndexSection<Entry>>()
  for (const item of items) {
    const section = sections.get(item.letter)
    if (section) section.data.push(entry(item))
    else sections.set(item.letter, { letter: item.letter, data: [entry(item)] })
  }
  return [...sections.values()].sort((a, b) => rank(a.letter) - rank(b.letter))
}

export interface IndexBlock {
  letter: string
  type?: string
  rows: IndexRow[]
}

type Fields = Record<string, unknown> | null

/** The rows that a list draws for its sections; `field` names what an entry that is a record shows. */
export const blocksOf = (sections: IndexSection[], field: string): IndexBlock[] =>
  sections.map(({ letter, type, data }) => ({
    letter,
    type,
    rows: data.map(item => ({
      key: letter,
      name: String((field ? (item as Fields)?.[field] : item) ?? ''),
      type,
      item,
      checked: (item as Fields)?.checked === true,
    })),
  }))
