import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { queueToast } from '@/constants/common'
import { dayWheels, turnTo } from './day-wheels'
import { ANY_TIME, describeTime } from './time-filter'
import { useTimeChoice } from './use-time-choice'

vi.mock('@/constants/common', async original => ({ ...await original<object>(), queueToast: vi.fn() }))
beforeEach(() => void vi.useFakeTimers({ now: new Date(2024, 2, 14, 1, 30) }))
afterEach(() => {
  vi.useRealTimers()
  vi.mocked(queueToast).mockClear()
})

function begin(applied = ANY_TIME) {
  const choice = useTimeChoice()
  choice.begin(applied, '2024-01-20')
  return choice
}

it('offers the days from the first order to today, and to each edge those that fit the other', () => {
  const { bounds, chooseDay } = begin()
  expect(bounds.value.endTime).toEqual({ from: '2024-01-20', to: '2024-03-14' })
  chooseDay('startTime', '2024-02-01')
  expect(bounds.value).toEqual({ startTime: { from: '2024-01-20', to: '2024-03-14' }, endTime: { from: '2024-02-01', to: '2024-03-14' } })
})

it('takes both days or none', () => {
  const { choice, chooseMonths, chooseDay, clearDay, finish } = begin()
  chooseMonths(3)
  chooseDay('startTime', '2024-02-01')
  expect(finish()).toBeUndefined()
  expect(queueToast).toHaveBeenLastCalledWith('请选择结束时间')
  chooseDay('endTime', '2024-01-31')
  expect(queueToast).toHaveBeenLastCalledWith('结束时间不能小于开始时间')
  chooseDay('endTime', '2024-02-01')
  expect(finish()).toEqual({ startTime: '2024-02-01', endTime: '2024-02-01', nearlyMonthNum: -1 })
  clearDay('startTime')
  expect(finish()).toBeUndefined()
  expect(queueToast).toHaveBeenLastCalledWith('请选择开始时间')
  clearDay('endTime')
  expect(finish()).toEqual(ANY_TIME)
  chooseMonths(6)
  expect(describeTime(choice.value)).toBe('近6个月')
})

const bounds = { from: '2023-11-13', to: '2024-03-14' }

it.each([
  ['into a shorter month', [1, 1, 30], '2024-01-31', '2024-02-29'],
  ['before the first day', [0, 0, 0], '2024-01-05', '2023-11-13'],
  ['after the last day', [1, 2, 30], '2024-01-31', '2024-03-14'],
])('turns the wheels %s', (_, places, from, to) => {
  const day = turnTo(places, from, bounds)
  expect(day).toBe(to)
  const { wheels, places: shown } = dayWheels(day, bounds)
  expect(wheels.map((wheel, at) => Number.parseInt(wheel[shown[at]]))).toEqual(to.split('-').map(Number))
})
