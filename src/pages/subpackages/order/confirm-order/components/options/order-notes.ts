const LONGEST_NOTE = 50

const cut = (text: string) => [...text].slice(0, LONGEST_NOTE).join('')

/** A note as it goes on the parcel's slip: one line, no gaps. */
export function cleanNote(text: string) {
  // eslint-disable-next-line no-control-regex
  return text.replace(/[\u0000-\u001F\u007F]/g, '').trim().replace(/\s+/g, ' ')
}

export function addToNote(note: string, text: string) {
  const added = cleanNote(text)
  return cut(note ? `${note}；${added}` : added)
}
