/** Adds a text to the chosen ones, or removes it if it is among them. */
export function toggleChoice(chosen: string[], text: string) {
  return chosen.includes(text) ? chosen.filter(one => one !== text) : [...chosen, text]
}
