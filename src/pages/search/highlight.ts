import { escapeRegExp } from 'es-toolkit'

/** Splits a text into parts that match the keyword and parts that don't. Ignores upper and lower case. */
export function highlight(text: string, keyword: string) {
  if (!keyword)
    return [{ text, isMatch: false }]
  return text.split(new RegExp(`(${escapeRegExp(keyword)})`, 'i'))
    .map((part, place) => ({ text: part, isMatch: place % 2 === 1 }))
    .filter(part => part.text)
}
