import { beforeEach, expect, it, vi } from 'vitest'
import { createHost, createPopupDouble, fire, letCallsEnd, mountHook } from '../../../../../tests/host'

const KEY = 'isAgreePrivacy'

beforeEach(() => {
  vi.stubEnv('UNI_PLATFORM', 'mp-weixin')
})

async function openPage(storage?: [key: string, value: string], scene = 1001) {
  const host = createHost({ storage: new Map(storage && [storage]) })
  Object.assign(uni, { getLaunchOptionsSync: () => ({ scene }) })
  const told: string[] = []
  uni.$on('privacyUpdated', agreed => told.push(`privacyUpdated ${agreed}`))

  const { usePrivacyConsent } = await import('./use-privacy-consent')
  const dialog = createPopupDouble()
  const { result } = await mountHook(() => {
    const consent = usePrivacyConsent(event => told.push(event))
    consent.dialog.value = dialog
    return consent
  })
  await fire('show')
  await letCallsEnd()
  return { ...result, dialog, told, storage: host.storage }
}

it.each<{ who: string, storage?: [string, string], scene?: number, asks: number, kept?: string, told: string[] }>([
  { who: 'a new user', asks: 1, told: [] },
  { who: 'a user of the earlier mini program', storage: ['sso', 'x'], asks: 0, kept: 'true', told: ['privacyUpdated true', 'agree'] },
  { who: 'who agreed', storage: [KEY, 'true'], asks: 0, kept: 'true', told: [] },
  { who: 'who only looks around', storage: [KEY, 'false'], asks: 0, kept: 'false', told: [] },
  { who: 'a visitor of a single page', scene: 1154, asks: 0, told: [] },
])('asks by itself only when there is no answer yet: $who', async ({ storage, scene, asks, kept, told }) => {
  const page = await openPage(storage, scene)
  expect(page.dialog.open).toHaveBeenCalledTimes(asks)
  expect(page.storage.get(KEY)).toBe(kept)
  expect(page.told).toEqual(told)
})

it('never asks in the phone app', async () => {
  vi.stubEnv('UNI_PLATFORM', 'app')
  expect((await openPage()).dialog.open).not.toHaveBeenCalled()
})

it('keeps a no, tells the app before the page, and can be asked again', async () => {
  const { disagree, open, dialog, told, storage } = await openPage()
  await disagree()
  expect(storage.get(KEY)).toBe('false')
  expect(told).toEqual(['privacyUpdated false', 'disagree'])

  dialog.open.mockClear()
  await open()
  expect(dialog.open).toHaveBeenCalledOnce()
})

it('keeps a yes and looks where the user is; a yes that was not kept is none', async () => {
  const { agree, dialog, told, storage } = await openPage()
  const { useLocationStore } = await import('@/store/modules/location')
  const locate = vi.spyOn(useLocationStore(), 'updateLocation').mockResolvedValue(undefined)
  const save = vi.spyOn(uni, 'setStorage').mockRejectedValueOnce(new Error('full'))
  await agree()
  expect([told, dialog.silentClose.mock.calls, locate.mock.calls]).toEqual([[], [], []])

  save.mockRestore()
  await agree()
  expect(storage.get(KEY)).toBe('true')
  expect(told).toEqual(['privacyUpdated true', 'agree'])
  expect(dialog.silentClose).toHaveBeenCalledOnce()
  expect(locate).toHaveBeenCalledOnce()
})

it.each(['agree', 'disagree'] as const)('takes one answer for all parts of a page that ask, and tells each: %s', async (answer) => {
  const { dialog, told, [answer]: give } = await openPage()
  const { usePrivacyConsent } = await import('./use-privacy-consent')
  const other = createPopupDouble()
  const toldOther = vi.fn()
  await mountHook(() => {
    usePrivacyConsent(toldOther).dialog.value = other
  })
  await letCallsEnd()
  await give()
  expect([dialog, other].map(({ silentClose }) => silentClose.mock.calls.length)).toEqual([1, 1])
  expect([told.at(-1), toldOther.mock.calls]).toEqual([answer, [[answer]]])
})
