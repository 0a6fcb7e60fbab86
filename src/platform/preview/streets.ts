/** The visible part of an endless town. `left` and `top` are pixels from the world's upper left corner at this zoom. */
export interface TownView {
  left: number
  top: number
  width: number
  height: number
  /** How many pixels one unit of the town takes. At the map's scale 16, that is one. */
  zoom: number
}

const COLORS = { ground: '#F3F4F0', park: '#DCEBD2', water: '#CBE1EE', edge: '#E1E3DC', street: '#FFFFFF', avenue: '#FFF3CF', avenueEdge: '#EBDDB0', name: '#8C9088' }
const NAMES = ['和平路', '花园路', '江滨路', '禾田路', '学府路', '文昌路', '湖心路', '果园路', '新市街', '长乐路']

const BLOCK = 72
const DISTRICT = BLOCK * 4
const RIVERS = DISTRICT * 18
/** Streets nearer to each other than this many pixels are left out. */
const NARROWEST = 26
/** A bent street is drawn as straight lines of at most this length, in pixels. */
const STEP = 40

/** Returns a number from 0 to 1 that looks random, but is always the same for the same place and purpose. */
function chance(x: number, y: number, purpose = 0) {
  const value = Math.sin(x * 127.1 + y * 311.7 + purpose * 74.7) * 43758.5453
  return value - Math.floor(value)
}

/** Moves a point of the town's straight plan so that its streets are bent. */
function bend(x: number, y: number) {
  return {
    x: x + 46 * Math.sin(y / 410) + 14 * Math.sin(y / 137 + 2),
    y: y + 52 * Math.sin(x / 530 + 1) + 12 * Math.sin(x / 151),
  }
}

/** Draws the streets, parks and waters of a place; always the same ones. */
export function drawTown(pen: CanvasRenderingContext2D, { left, top, width, height, zoom }: TownView) {
  const margin = 90
  const from = { x: left / zoom - margin, y: top / zoom - margin }
  const to = { x: (left + width) / zoom + margin, y: (top + height) / zoom + margin }
  const numbers = (start: number, end: number, space: number) =>
    Array.from({ length: Math.ceil(end / space) - Math.floor(start / space) + 1 }, (_, place) => Math.floor(start / space) + place)

  function goTo(x: number, y: number, isFirst: boolean) {
    const place = bend(x, y)
    pen[isFirst ? 'moveTo' : 'lineTo'](place.x * zoom - left, place.y * zoom - top)
  }

  function draw(x1: number, y1: number, x2: number, y2: number) {
    const steps = Math.max(1, Math.ceil(Math.hypot(x2 - x1, y2 - y1) * zoom / STEP))
    for (let step = 0; step <= steps; step++)
      goTo(x1 + (x2 - x1) * step / steps, y1 + (y2 - y1) * step / steps, step === 0)
  }

  function stroke(color: string, lineWidth: number) {
    Object.assign(pen, { strokeStyle: color, lineWidth })
    pen.stroke()
  }

  function parks() {
    pen.beginPath()
    for (const column of numbers(from.x, to.x, BLOCK)) {
      for (const row of numbers(from.y, to.y, BLOCK)) {
        if (chance(column, row, 1) > 0.07)
          continue
        const [x, y] = [column * BLOCK, row * BLOCK]
        const [x2, y2] = [x + BLOCK * (chance(column, row, 2) > 0.5 ? 2 : 1), y + BLOCK]
        const corners = [[x, y], [x2, y], [x2, y2], [x, y2]]
        corners.forEach(([cornerX, cornerY], place) => goTo(cornerX, cornerY, place === 0))
        pen.closePath()
      }
    }
    pen.fillStyle = COLORS.park
    pen.fill()
  }

  function rivers() {
    pen.beginPath()
    for (const river of numbers(from.x, to.x, RIVERS))
      draw((river + 0.3) * RIVERS, from.y, (river + 0.3) * RIVERS, to.y)
    stroke(COLORS.water, Math.max(3, 110 * zoom))
  }

  /** With `isBroken`, some pieces of the streets are left out, so that the blocks differ. */
  function streets(space: number, isBroken: boolean) {
    pen.beginPath()
    const [columns, rows] = [numbers(from.x, to.x, space), numbers(from.y, to.y, space)]
    if (!isBroken) {
      columns.forEach(column => draw(column * space, from.y, column * space, to.y))
      rows.forEach(row => draw(from.x, row * space, to.x, row * space))
      return
    }
    for (const column of columns) {
      for (const row of rows) {
        const [x, y] = [column * space, row * space]
        if (chance(column, row, 3) > 0.22)
          draw(x, y, x, y + space)
        if (chance(column, row, 4) > 0.22)
          draw(x, y, x + space, y)
      }
    }
  }

  function names(space: number) {
    Object.assign(pen, { fillStyle: COLORS.name, font: '10px sans-serif', textAlign: 'center', textBaseline: 'middle' })
    for (const row of numbers(from.y, to.y, space)) {
      for (const column of numbers(from.x, to.x, space)) {
        const place = bend((column + 0.5) * space, row * space)
        pen.fillText(NAMES[Math.floor(chance(row, 0, 5) * NAMES.length)], place.x * zoom - left, place.y * zoom - top)
      }
    }
  }

  pen.fillStyle = COLORS.ground
  pen.fillRect(0, 0, width, height)
  Object.assign(pen, { lineCap: 'round', lineJoin: 'round' })
  if (BLOCK * zoom > 6)
    parks()
  rivers()

  // The further away, the fewer streets: only every fourth, every sixteenth and so on. The widest ones are drawn last.
  let space = BLOCK
  while (space * zoom < NARROWEST)
    space *= 4
  const near = Math.min(space * zoom / BLOCK, 3)
  streets(space, true)
  stroke(COLORS.edge, 5 * near + 2)
  stroke(COLORS.street, 5 * near)
  streets(space * 4, false)
  stroke(COLORS.avenueEdge, 9 * near + 2)
  stroke(COLORS.avenue, 9 * near)
  if (near > 0.7)
    names(space * 4)
}
