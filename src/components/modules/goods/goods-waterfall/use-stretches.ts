import type { Ref } from 'vue'
import { chunk } from 'es-toolkit'
import { computed, reactive } from 'vue'

/** Cards of a column that come and go together; they fill more than a screen. */
const STRETCH_LENGTH = 4

/** Divides the columns of a long waterfall into stretches. One far from the screen is only a gap of its height. */
export function useStretches<Card>(columns: Ref<Card[][]>, cardHeight: () => number) {
  /** By stretch, in device pixels; 0 where the cards are drawn. */
  const gaps = reactive(new Map<string, number>())

  const stretches = computed(() => columns.value.map((column, columnIndex) =>
    chunk(column, STRETCH_LENGTH).map((cards, index) => {
      const key = `${columnIndex}-${index}`
      return { key, cards, gap: gaps.get(key) ?? (index && cards.length * cardHeight()) }
    })))

  const moveStretch = (key: string, isNear: boolean, height: number) => void gaps.set(key, isNear ? 0 : height)

  return { stretches, moveStretch }
}
