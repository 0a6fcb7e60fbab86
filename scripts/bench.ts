import type { Measure } from './bench/measure'
import { countRedrawnCards } from './bench/cards'
import { measureMiniProgram } from './bench/mini-program'
import { measureOpening } from './bench/opening'
import { comparePatchWithPass } from './bench/patch'

const LIST_LENGTH = 200

const measures: Measure[] = [
  { name: 'One goods patched in all cached lists, in passes over them', value: comparePatchWithPass(), limit: 3 },
  { name: `Cards of ${LIST_LENGTH} drawn again after a tap on plus`, value: await countRedrawnCards(LIST_LENGTH), limit: 1 },
  await measureOpening(),
  ...await measureMiniProgram(),
]

for (const { name, value, limit, unit = '', hint = '' } of measures) {
  const figures = `${name}: ${Number(value.toFixed(2))}${unit} (at most ${limit}${unit})`
  console.log(value > limit ? `✗ ${figures} ${hint}` : `✓ ${figures}`)
}
// Ends the process itself, because the query cache's timers would keep it running for minutes.
process.exit(measures.some(({ value, limit }) => value > limit) ? 1 : 0)
