import type { Measure } from './measure'
import { chromium } from 'playwright-core'
import { startServices } from '../../services/server'
import { WeChat } from '../../tests/wechat/wechat'
import { findChromium } from '../setup.mjs'

/** A page with only a picture and three buttons, to see how long the page host itself takes to open one. */
const BARE_PAGE = { url: '/pages/guide/index', sign: 'image' }
const HOME = { url: '/pages/index/index', sign: '.goods-card' }
const ROUNDS = 5

/**
 * Measures how long a member waits for the home tab's first goods on a cold start, compared with a bare page. The home
 * data of the last start is still stored.
 */
export async function measureOpening(): Promise<Measure> {
  const browser = await chromium.launch({ executablePath: findChromium() })
  const services = await startServices()
  const phone = new WeChat(await browser.newPage({ viewport: { width: 390, height: 844 }, hasTouch: true }), services)
  async function open({ url, sign }: typeof HOME) {
    const start = performance.now()
    await phone.start({ url, storage: { app_launched: '1', isAgreePrivacy: 'true' } })
    await phone.page().locator(sign).first().waitFor({ state: 'attached' })
    return performance.now() - start
  }

  // Logs the member in, and stores the home data for the next starts.
  await open(HOME)
  const times: Record<'home' | 'bare', number[]> = { home: [], bare: [] }
  for (let round = 0; round < ROUNDS; round++) {
    times.bare.push(await open(BARE_PAGE))
    times.home.push(await open(HOME))
  }
  await browser.close()
  await services.stop()
  const median = (values: number[]) => values.sort((one, other) => one - other)[Math.floor(ROUNDS / 2)]
  return { name: 'Cold start to the home\'s first goods, in openings of a bare page', value: median(times.home) / median(times.bare), limit: 1.5, hint: `${Math.round(median(times.home))} ms` }
}
