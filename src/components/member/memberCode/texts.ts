/** A picture that a service sends as text, possibly broken into lines. */
export const pictureOf = (base64: string) => `data:image/png;base64,${base64.replace(/\s/g, '')}`

/** "8800 0123 4567", to read it out. */
export const inGroups = (code = '') => code.replace(/\s/g, '').replace(/.{4}(?=.)/g, '$& ')
