import { mkdirSync, mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { FileWatcher } from '@dcloudio/uni-cli-shared/dist/watcher.js'
import { expect, it, onTestFinished } from 'vitest'
import { copyWhole } from './whole-copies'

it('waits for every static file, also on a busy machine', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'copies-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  const files = ['a.png', 'b/b.png', 'b/c/c.png', 'b/c/d/d.png']
  for (const file of files) {
    mkdirSync(dirname(join(folder, 'src/static', file)), { recursive: true })
    writeFileSync(join(folder, 'src/static', file), 'picture')
  }

  copyWhole()
  setInterval(() => {
    for (const from = performance.now(); performance.now() < from + 30;);
  })
  const copies = new FileWatcher({ src: ['static/**/*'], dest: join(folder, 'built') })
  await new Promise(resolve => copies.watch({ cwd: join(folder, 'src'), persistent: false, readyTimeout: 20 }, resolve))
  expect(readdirSync(join(folder, 'built/static'), { recursive: true })).toEqual(expect.arrayContaining(files))
})
