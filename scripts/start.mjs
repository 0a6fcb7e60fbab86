import { spawn } from 'node:child_process'
import { createServer } from 'node:net'
import process from 'node:process'
import { setTimeout as sleep } from 'node:timers/promises'
import { preparePackages, root } from './setup.mjs'

preparePackages()
const { tsImport } = await import('tsx/esm/api')
const { writeHostFiles } = await tsImport('./pages.ts', import.meta.url)
const { startServices } = await tsImport('../services/server.ts', import.meta.url)

console.log('Starting the services and the preview ...')
writeHostFiles({ isDevelopment: true })
// The mini program and the phone app are built for port 8700. The preview also works with another one.
const services = await startServices({ port: await freePort(8700), log: line => console.log(line) })
const address = `http://127.0.0.1:${await freePort(5173)}`
const preview = spawn(
  process.execPath,
  ['node_modules/@dcloudio/vite-plugin-uni/bin/uni.js', '-p', 'h5', '--port', new URL(address).port, '--strictPort', '--logLevel', 'warn'],
  { cwd: root, stdio: ['ignore', 'ignore', 'inherit'], env: { ...process.env, SERVICES_URL: services.url } },
)

preview.on('exit', code => process.exit(code ?? 0))
process.on('SIGINT', () => preview.kill())
process.on('SIGTERM', () => preview.kill())

await answers(`${address}/preview/`)
console.log(`\n  The app: ${address}/preview/\n\n  Ctrl-C stops it.\n`)

/** Returns the port, or the next free one if it is in use. */
async function freePort(port) {
  const isFree = await new Promise((resolve) => {
    const server = createServer()
    server.once('error', () => resolve(false))
    server.listen(port, '127.0.0.1', () => server.close(() => resolve(true)))
  })
  return isFree ? port : freePort(port + 1)
}

async function answers(url) {
  while (!await fetch(url).then(({ ok }) => ok, () => false))
    await sleep(200)
}
