import { expect, it } from 'vitest'
import { cutBlessing } from './blessing'

it('cuts a blessing without breaking its last character', () => {
  expect(cutBlessing('福'.repeat(60))).toHaveLength(50)
  const cut = cutBlessing(`${'福'.repeat(49)}🎉`)
  expect([cut.length, encodeURIComponent(cut)]).toEqual([49, encodeURIComponent('福'.repeat(49))])
})
