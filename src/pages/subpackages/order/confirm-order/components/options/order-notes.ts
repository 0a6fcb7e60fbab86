const LONGEST_NOTE = 50

const cut = (text: string) => [...text].slice(0, LONGEST_NOTE).join('')

/** Returns a note in a single line without extra blanks, as it goes on the parcel's slip. */
export function cleanNote(text: string) {
  // eslint-disable-next-line no-control-regex
  return text.replace(/[\u0000-\u001F\u007F]/g, '').trim().replace(/\s+/g, ' ')
}

export function addToNote(note: string, text: string) {
  const added = cleanNote(text)
  return cut(note ? `${note}；${added}` : added)
}
