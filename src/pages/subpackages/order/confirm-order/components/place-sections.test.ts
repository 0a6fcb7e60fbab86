import { expect, it } from 'vitest'
import { placeSections } from './place-sections'

const MIXES = Array.from({ length: 64 }, (_, bits) => {
  const has = (bit: number) => Boolean(bits & 1 << bit)
  return { H: has(0), S: has(1), E: has(2), N: has(3), isPickup: has(4), comesFromStore: has(5) }
})

/** The design's table of sections. Each row says whether a section is shown, its kind, and how it looks. */
function designed({ H, S, E, N, isPickup, comesFromStore }: typeof MIXES[number]) {
  const rows: [shown: boolean, kind: string, isMerge: boolean, more?: object][] = isPickup
    ? [
        [H, 'pickup', N || E],
        [H, 'instant', N || E, { border: S }],
        [S && !H, 'pickup', N || E],
        [S, 'self', N || E],
        [N, 'address', H || S, { showStore: false }],
        [N, 'nationwide', H || S, { border: E }],
        [E && !N, 'address', H || S, { showStore: false }],
        [E, 'express', H || S],
      ]
    : [
        [H, 'address', S, { showStore: true }],
        [H, 'instant', S, { border: N || E }],
        [N && !H, 'address', S, { showStore: comesFromStore }],
        [N, 'nationwide', S, { border: E }],
        [E && !H && !N, 'address', S, { showStore: comesFromStore }],
        [E, 'express', S],
        [S, 'pickup', H || N || E],
        [S, 'self', H || N || E],
      ]
  return rows.filter(([shown]) => shown).map(([, kind, isMerge, more]) => ({ kind, isMerge, ...more }))
}

it('places every mix of groups as designed', () => {
  for (const mix of MIXES) {
    const { H, S, E, N, isPickup, comesFromStore } = mix
    const placed = placeSections({ isPickup, hour: H, self: S, express: E, nationwide: N }, comesFromStore)
    expect(placed, JSON.stringify(mix)).toEqual(designed(mix))
  }
})
