import type { TabSettings } from './use-tabs'
import { expect, it } from 'vitest'
import { nextTick, reactive } from 'vue'
import { mountPlainHook } from '../../../../tests/host'
import { useTabs } from './use-tabs'

function openTabs(choice: Partial<TabSettings> = {}) {
  const settings = reactive<TabSettings>({ tabs: ['a', 'b', 'c'].map(key => ({ key, name: key })), ...choice })
  const changes: string[] = []
  const { result: tabs } = mountPlainHook(() => useTabs(settings, key => changes.push(key)))
  return { tabs, settings, changes }
}

it('opens on the tab that the screen names, else on its usual one, else on the first', () => {
  expect(openTabs({ current: 'b', defaultTab: 'c' }).tabs.activeKey.value).toBe('b')
  expect(openTabs({ defaultTab: 'c' }).tabs.activeKey.value).toBe('c')
  expect(openTabs().tabs.activeKey.value).toBe('a')
})

it('tells of taps and swipes, not of what the screen sets', async () => {
  const { tabs, settings, changes } = openTabs()
  tabs.select('b')
  tabs.select('b')
  tabs.swipe({ detail: { current: 1, source: '' } })
  tabs.swipe({ detail: { current: 2, source: 'touch' } })
  settings.current = 'a'
  await nextTick()
  expect(changes).toEqual(['b', 'b', 'c'])
  expect(tabs.activeKey.value).toBe('a')

  settings.current = ''
  await nextTick()
  expect(tabs.activeKey.value).toBe('a')
})

it('scrolls the strip to the active tab', async () => {
  const { tabs } = openTabs()
  tabs.select('c')
  await nextTick()
  expect(tabs.scrollTarget.value).toBe('')
  await nextTick()
  expect(tabs.scrollTarget.value).toBe('qor-tab-c')
})
