/** What the host says of its call that failed; empty for any other error. */
export const hostWords = (error: unknown) => typeof error === 'object' && error !== null && 'errMsg' in error ? String(error.errMsg) : ''
