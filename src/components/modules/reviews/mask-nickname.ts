const NAMELESS = '禾岚邻居'

/** Masks a reviewer's name, but leaves enough for friends to recognise it. */
export function maskNickname(nickname?: string | null) {
  if (!nickname || nickname === NAMELESS)
    return NAMELESS
  // Spread, so that an emoji counts as one character.
  const characters = [...nickname]
  if (characters.length <= 2)
    return ['*', ...characters.slice(1)].join('')
  const [first] = characters
  return characters.length < 5 ? `${first}**${characters.at(-1)}` : `${first}***${characters.slice(-2).join('')}`
}
