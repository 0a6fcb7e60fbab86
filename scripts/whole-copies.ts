import { FileWatcher } from '@dcloudio/uni-cli-shared/dist/watcher.js'

/**
 * The page host copies the static files as its search finds them, and takes that for done once a second has gone by
 * without one. On a busy machine the build left out those that were found later: the second counts from the search's end.
 */
export function copyWhole() {
  const { watch } = FileWatcher.prototype
  FileWatcher.prototype.watch = function (...settings) {
    const search = watch.apply(this, settings)
    // With each file the host would begin to count.
    Object.assign(this, { onChange: undefined })
    return search
  }
}
