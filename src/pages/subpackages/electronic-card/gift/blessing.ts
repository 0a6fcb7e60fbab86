export const BLESSING_LENGTH = 50

/** Shortens a text to what fits. Never cuts an emoji in half, because half of one can't be encoded for a page's URL. */
export const cutBlessing = (text: string) => text.slice(0, BLESSING_LENGTH).replace(/[\uD800-\uDBFF]$/, '')
