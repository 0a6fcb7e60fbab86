import type { InjectionKey, Ref } from 'vue'
import { chunk } from 'es-toolkit'
import { computed, inject, provide, reactive } from 'vue'
import { getWindowInfo } from '@/utils/layout'

type Gaps = Map<string, number>

const GAPS: InjectionKey<Gaps> = Symbol('gaps')

/** For what takes a whole list away while it is far: the list comes back as high as it was. */
export const rememberGaps = () => provide(GAPS, reactive<Gaps>(new Map()))

/**
 * For long lists: divides each column into stretches about as high as the screen. One far from the screen is only
 * a gap of its height. Each stretch holds a `<NearScreen>`, which tells where it is.
 * `getRowHeight` gives about how high a row is, in device pixels.
 */
export function useStretches<Row>(columns: Ref<Row[][]>, getRowHeight: () => number) {
  /** By stretch, in device pixels; 0 where the rows are drawn. */
  const gaps = inject(GAPS, () => reactive<Gaps>(new Map()), true)
  const { windowHeight } = getWindowInfo()

  const stretches = computed(() => {
    const rowHeight = getRowHeight()
    return columns.value.map((column, columnIndex) =>
      chunk(column, Math.ceil(windowHeight / rowHeight)).map((rows, index) => {
        const key = `${columnIndex}-${index}`
        return { key, rows, gap: gaps.get(key) ?? (index && rows.length * rowHeight) }
      }))
  })

  // What was measured while the window changed its height may come out below 0.
  const showNear = (key: string, isNear: boolean, height: number) => void gaps.set(key, isNear ? 0 : Math.max(height, 0))

  return { stretches, showNear }
}
