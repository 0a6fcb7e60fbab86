/** Chooses a text, or takes the choice back. */
export function toggleChoice(chosen: string[], text: string) {
  return chosen.includes(text) ? chosen.filter(one => one !== text) : [...chosen, text]
}
