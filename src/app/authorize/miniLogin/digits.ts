/** The digits of a text. Phones fill in their number with the country's code and blanks. */
export function digitsOf(text: string, length: number) {
  const digits = text.replace(/\D/g, '')
  return (length === 11 ? digits.replace(/^(00)?86(?=1\d{10}$)/, '') : digits).slice(0, length)
}
