/** The length of a text as people count: an emoji is one character, line breaks are none. */
export function countCharacters(text?: string | null) {
  return [...text ?? ''].filter(character => !/[\n\r\u2028\u2029]/.test(character)).length
}
