import { existsSync, readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { createContext, Script } from 'node:vm'

/** What plain JavaScript has and some phones' script layers lack. */
const MISSING = ['Intl', 'WebAssembly', 'SharedArrayBuffer', 'Atomics']

/**
 * The mini program's script layer: JavaScript without a browser. Only `globals` are there beside the language itself.
 * The result loads a script of the package, each one once.
 */
export function createScriptLayer(folder: string, globals: Record<string, unknown>) {
  const context = createContext({ ...globals })
  MISSING.forEach(name => delete context[name])
  context.global = context
  const modules = new Map<string, { exports: unknown }>()

  return function load(path: string): unknown {
    const file = join(folder, path)
    const loaded = modules.get(file)
    if (loaded)
      return loaded.exports
    if (!existsSync(file))
      throw new Error(`The package has no script "${path}"`)

    const module = { exports: {} }
    modules.set(file, module)
    const run = new Script(`(function (require, module, exports) {${readFileSync(file, 'utf8')}\n})`, { filename: file }).runInContext(context)
    run((target: string) => load(join(dirname(path), target)), module, module.exports)
    return module.exports
  }
}
