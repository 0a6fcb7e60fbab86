import type { Plugin } from 'vite'
import { readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

/** Where the page host slides a wheel to the nearest row. It doesn't report the row if the wheel is already there. */
const SLIDES_ON = /this\._position ?!== ?(\w+)/

function tellRow(code: string) {
  if (!SLIDES_ON.test(code))
    throw new Error('The page host turns its wheels in another way now')
  return code.replace(SLIDES_ON, '(this._position!==$1||void(this._options.onSnap&&this._options.onSnap(-$1/this._itemSize)))')
}

/**
 * Makes a wheel report its row even if the finger has stopped exactly there. Otherwise, the app would use the date that
 * was reported last, which is no longer under the mark.
 */
export const exactWheels: Plugin = {
  name: 'exact-wheels',
  transform: (code, id) => id.includes('uni-h5.es.js') ? tellRow(code) : undefined,
  /** Changes the phone app's wheels too: the page host copies their file without calling `transform`. */
  buildStart() {
    const file = 'uni-app-view.umd.js'
    if (process.env.UNI_PLATFORM === 'app')
      writeFileSync(join(process.env.UNI_OUTPUT_DIR!, file), tellRow(readFileSync(join('node_modules/@dcloudio/uni-app-plus/dist', file), 'utf8')))
  },
}
