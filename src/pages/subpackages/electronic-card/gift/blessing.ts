export const BLESSING_LENGTH = 50

/** The part that fits. A character of two units is kept whole or not at all: half of one can't stand in an address. */
export const cutBlessing = (text: string) => text.slice(0, BLESSING_LENGTH).replace(/[\uD800-\uDBFF]$/, '')
