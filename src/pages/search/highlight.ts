import { escapeRegExp } from 'es-toolkit'

/** Takes a text apart at every place where the keyword stands, in whichever case. */
export function highlight(text: string, keyword: string) {
  if (!keyword)
    return [{ text, isMatch: false }]
  return text.split(new RegExp(`(${escapeRegExp(keyword)})`, 'i'))
    .map((part, place) => ({ text: part, isMatch: place % 2 === 1 }))
    .filter(part => part.text)
}
