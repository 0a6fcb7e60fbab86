/** Returns the page host's message if the error comes from one of its calls; empty for any other error. */
export const hostWords = (error: unknown) => typeof error === 'object' && error !== null && 'errMsg' in error ? String(error.errMsg) : ''
