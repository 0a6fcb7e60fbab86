/** What customers say about a rider: 1 is the best, 2 the worst. */
export const LEVEL_NAMES: Readonly<Record<number, string>> = { 1: '满意', 2: '不满意', 3: '一般' }
