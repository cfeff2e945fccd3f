/**
 * Reads JSON from a service. Old and half-filled records hold null for what is missing: such fields are left out, so
 * that a missing value looks the same everywhere. Entries of lists keep their places. Throws when the text is no JSON.
 */
export const parseJson = (text: string): unknown =>
  JSON.parse(text, function (this: unknown, _name, value: unknown) {
    return value === null && !Array.isArray(this) ? undefined : value
  })
