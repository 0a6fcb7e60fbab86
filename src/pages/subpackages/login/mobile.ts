import { MOBILE_PATTERN } from '@/utils/format'

const MOBILE_LENGTH = 11

/** What is wrong with a number, the first thing first. */
export function findMobileFaults(mobile: string, texts: { length: string, pattern: string }): string[] {
  return [
    ...mobile.length === MOBILE_LENGTH ? [] : [texts.length],
    ...MOBILE_PATTERN.test(mobile) ? [] : [texts.pattern],
  ]
}
