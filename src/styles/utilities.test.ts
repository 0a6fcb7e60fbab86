import { createGenerator } from 'unocss'
import { expect, it } from 'vitest'
import config from '../../uno.config'

it.each([
  ['p-20', 'padding:40rpx'],
  ['border-7', 'border-width:14rpx'],
  ['border-t-10', 'border-top-width:20rpx'],
  ['border-b-0.5', 'border-bottom-width:1rpx'],
])('counts %s in design pixels', async (name, style) => {
  const generator = await createGenerator(config)
  const { css } = await generator.generate(name, { preflights: false })
  expect(css).toContain(style)
})

it('takes a flag that is turned round for no class, which the mini program would rename', async () => {
  const generator = await createGenerator(config)
  const { matched } = await generator.generate('!visible !h-auto', { preflights: false })
  expect([...matched]).toEqual(['!h-auto'])
})
