import type { Plugin } from 'vite'
import { readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

/** Where the page host lets a wheel slide to the nearest row, which it does not tell when the wheel stands there already. */
const SLIDES_ON = /this\._position ?!== ?(\w+)/

function tellRow(code: string) {
  if (!SLIDES_ON.test(code))
    throw new Error('The page host turns its wheels in another way now')
  return code.replace(SLIDES_ON, '(this._position!==$1||void(this._options.onSnap&&this._options.onSnap(-$1/this._itemSize)))')
}

/** A finger that stops exactly at a row chooses it too: else a date is taken that no longer stands under the mark. */
export const exactWheels: Plugin = {
  name: 'exact-wheels',
  transform: (code, id) => id.includes('uni-h5.es.js') ? tellRow(code) : undefined,
  /** The phone app's wheels are in a file that the page host copies as it is. */
  buildStart() {
    const file = 'uni-app-view.umd.js'
    if (process.env.UNI_PLATFORM === 'app')
      writeFileSync(join(process.env.UNI_OUTPUT_DIR!, file), tellRow(readFileSync(join('node_modules/@dcloudio/uni-app-plus/dist', file), 'utf8')))
  },
}
