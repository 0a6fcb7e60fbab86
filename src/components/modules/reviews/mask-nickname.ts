const NAMELESS = '禾岚邻居'

/** Shows of a reviewer's name just enough for friends to know it. */
export function maskNickname(nickname?: string | null) {
  if (!nickname || nickname === NAMELESS)
    return NAMELESS
  // An emoji is one character here.
  const characters = [...nickname]
  if (characters.length <= 2)
    return ['*', ...characters.slice(1)].join('')
  const [first] = characters
  return characters.length < 5 ? `${first}**${characters.at(-1)}` : `${first}***${characters.slice(-2).join('')}`
}
