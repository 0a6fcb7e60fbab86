import { existsSync } from 'node:fs'
import { FileWatcher } from '@dcloudio/uni-cli-shared/dist/watcher.js'

/** Nobody waits for the copies' errors: thrown here, one ends the build. */
function endBuild(error: unknown) {
  setImmediate(() => {
    throw error
  })
}

/**
 * The page host copies the static files as its search finds them, and takes that for done once a second has gone by
 * without one. On a busy machine the build left out those that were found later: the second counts from the search's end.
 * What it could not search or copy it left out without a word.
 */
export function copyWhole(onError = endBuild) {
  const { watch, copy } = FileWatcher.prototype
  FileWatcher.prototype.watch = function (options, ...listeners) {
    // A build waits for no changes, and the machine may have no more watchers to give.
    const search = watch.call(this, { ...options, usePolling: !options.persistent }, ...listeners)
    // With each file the host would begin to count.
    Object.assign(this, { onChange: undefined })
    return search.on('error', onError)
  }
  FileWatcher.prototype.copy = function (file) {
    copy.call(this, file)
    if (!existsSync(this.to(file)))
      onError(new Error(`${file} could not be copied`))
  }
}
