import { countRedrawnCards } from './bench/cards'
import { comparePatchWithPass } from './bench/patch'

const LIST_LENGTH = 200

console.log(`One goods patched in all cached lists: ${comparePatchWithPass().toFixed(2)} times one pass over them (at most 3)`)
console.log(`Cards drawn again after a tap on plus: ${await countRedrawnCards(LIST_LENGTH)} of ${LIST_LENGTH} (1)`)
// The cache would keep its entries for minutes.
process.exit()
