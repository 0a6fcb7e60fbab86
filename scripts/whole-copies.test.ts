import { mkdirSync, mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { FileWatcher } from '@dcloudio/uni-cli-shared/dist/watcher.js'
import { expect, it, onTestFinished, vi } from 'vitest'
import { copyWhole } from './whole-copies'

const files = ['a.png', 'b/b.png', 'b/c/c.png', 'b/c/d/d.png']
const onError = vi.fn()
copyWhole(onError)

/** Copies as a build does, from a folder with static files. */
async function build(prepare?: (built: string) => void) {
  const folder = mkdtempSync(join(tmpdir(), 'copies-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  for (const file of files) {
    mkdirSync(dirname(join(folder, 'src/static', file)), { recursive: true })
    writeFileSync(join(folder, 'src/static', file), 'picture')
  }

  const built = join(folder, 'built')
  prepare?.(built)
  const copies = new FileWatcher({ src: ['static/**/*'], dest: built })
  await new Promise(resolve => copies.watch({ cwd: join(folder, 'src'), persistent: false, readyTimeout: 20 }, resolve))
  return readdirSync(built, { encoding: 'utf8', recursive: true })
}

it('waits for every static file, also on a busy machine', async () => {
  setInterval(() => {
    for (const from = performance.now(); performance.now() < from + 30;);
  })
  expect(await build()).toEqual(expect.arrayContaining(files.map(file => `static/${file}`)))
  expect(onError).not.toHaveBeenCalled()
})

it('tells that the search failed', () => {
  const failure = new Error('EMFILE')
  new FileWatcher({ src: [], dest: tmpdir() }).watch({ cwd: tmpdir(), persistent: false }).emit('error', failure)
  expect(onError).toHaveBeenCalledWith(failure)
})

it('tells which file could not be copied', async () => {
  await build((built) => {
    mkdirSync(join(built, 'static'), { recursive: true })
    writeFileSync(join(built, 'static/b'), 'no folder')
  })
  expect(onError.mock.calls.map(([{ message }]) => message)).toContainEqual(expect.stringContaining('static/b/b.png could not be copied'))
})
