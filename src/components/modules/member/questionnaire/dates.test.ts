import type { Question } from '@/api/questionnaire'
import { expect, it } from 'vitest'
import { describeBirthday, fitDay, getYears, readBirthday, writeBirthday } from './dates'

it('starts at the birthday where there is one', () => {
  expect(['0229', '0230', '1301', '0000', '1231', ''].map(text => writeBirthday(readBirthday(text)))).toEqual(['0229', '0101', '0101', '0101', '1231', '0101'])
  expect(describeBirthday('0206')).toBe('2月6日')
})

it('moves to the last day of a shorter month', () => {
  expect(writeBirthday(fitDay([1, 30]))).toBe('0229')
})

it('offers the years of the question, and the one that was chosen; else all', () => {
  const offering = (...labels: string[]) => ({ options: labels.map(option_text => ({ option_text })) }) as Question
  expect(getYears(offering('1985', '其他', ' 1990 '), '1987')).toEqual(['1990', '1987', '1985'])
  const all = getYears(offering('其他'), '')
  expect([all[0], all.at(-1)]).toEqual([String(new Date().getFullYear()), '1900'])
})
