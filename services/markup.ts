/** Escapes a text for HTML and for SVG drawings. */
export const escapeMarkup = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;')
