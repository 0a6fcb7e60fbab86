import { expect, it, vi } from 'vitest'
import { createNews } from './news'

it('lets listeners follow one after the other, each once, also after one that fails', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  const news = createNews<string>()
  const steps: string[] = []
  async function slow(text: string) {
    await new Promise(done => setTimeout(done, 10))
    steps.push(`slow ${text}`)
    throw new Error('broken')
  }
  news.listen(slow)
  news.listen(slow)
  news.listen(text => steps.push(`quick ${text}`))

  await news.tell('hello')
  expect(steps).toEqual(['slow hello', 'quick hello'])
  expect(log).toHaveBeenCalledOnce()
})
