import { MOBILE_PATTERN } from '@/utils/format'

const MOBILE_LENGTH = 11

/** Returns the texts for all that is wrong with a mobile number; none if it is right. */
export function findMobileFaults(mobile: string, texts: { length: string, pattern: string }): string[] {
  return [
    ...mobile.length === MOBILE_LENGTH ? [] : [texts.length],
    ...MOBILE_PATTERN.test(mobile) ? [] : [texts.pattern],
  ]
}
