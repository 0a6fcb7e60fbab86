export interface Spot {
  column: number
  top: number
}

/** Puts each card under the shortest column, the leftmost if several are equal. Returns the places and the height. */
export function layOutWaterfall(heights: number[], gap: number, columns = 2) {
  const bottoms = Array.from({ length: columns }, () => 0)
  const spots = heights.map((height): Spot => {
    const top = Math.min(...bottoms)
    const column = bottoms.indexOf(top)
    bottoms[column] += height && height + gap
    return { column, top }
  })
  return { spots, height: Math.max(...bottoms) }
}
