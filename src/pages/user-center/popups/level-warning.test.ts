import { expect, it } from 'vitest'
import { describeLevelWarning } from './level-warning'

const NOW = new Date('2026-03-01T10:00:00+08:00').getTime()
const HOUR = 3600
const DAY = 24 * HOUR

interface Case { left: number, target?: number | string, current?: number | string, rank?: number, warns: boolean }

it.each<Case>([
  { left: 6 * DAY + 3 * HOUR, warns: true },
  { left: 5 * DAY + 23 * HOUR, warns: false },
  { left: 2 * DAY, warns: true },
  { left: 20 * HOUR, warns: true },
  { left: -HOUR, warns: false },
  { left: 2 * DAY, current: '120', warns: false },
  { left: 2 * DAY, current: 'unknown', warns: false },
  { left: 2 * DAY, rank: 1, warns: false },
])('warns ($warns) of a level that ends in $left s, with $current energy', ({ left, target = 100, current = '99.5', rank = 3, warns }) => {
  const ranks = [{ rank_id: 1 }, { rank_id: 3, level_protect_expire_date: String(NOW / 1000 + left) }]
  const centre = { rank_list: ranks, current_rank: ranks.find(({ rank_id }) => rank_id === rank), progress: { target_energy: target, current_energy: current } }
  const warning = describeLevelWarning(centre as never, NOW)
  expect(Boolean(warning)).toBe(warns)
  if (warning)
    expect(warning.richTxt).toContain('0.5元气值')
})

it('names the day after the last one', () => {
  const rank = { rank_id: 2, level_protect_expire_date: Date.parse('2026-03-03T15:59:59Z') / 1000 }
  const centre = { rank_list: [{ rank_id: 1 }, rank], current_rank: rank, progress: { target_energy: 2, current_energy: 1 } }
  expect(describeLevelWarning(centre as never, NOW)?.richTxt).toMatch(/^会员等级将在3月4日更新，还差<span [^>]+>1元气值<\/span>即可维持，快来获取元气值吧！$/)
})
