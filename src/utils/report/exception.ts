import type { ReportedException } from './client'
import { blankSecrets } from './secrets'

/** JSON text, or the plain text form of what has none; nothing for an absent value. */
export function safeStringify(value: unknown, replacer?: (key: string, value: unknown) => unknown) {
  if (value === undefined || value === null)
    return undefined
  try {
    return JSON.stringify(value, replacer) ?? String(value)
  }
  catch {
    return String(value)
  }
}

/** The fields of a record; one without a JSON text, as it refers to itself, is told in its plain text form. */
export function writableFields(record: object) {
  return Object.fromEntries(Object.entries(record).map(([name, value]) => [name, hasJsonText(value) ? value : String(value)]))
}

function hasJsonText(value: unknown) {
  try {
    JSON.stringify(value)
    return true
  }
  catch {
    return false
  }
}

/** Anything can be thrown: an error keeps its name and stack, the rest is told as text. */
export function describeException(thrown: unknown, mechanism: ReportedException['mechanism']): ReportedException {
  if (!(thrown instanceof Error))
    return { type: 'Error', value: typeof thrown === 'string' ? thrown : safeStringify(thrown, blankSecrets) ?? String(thrown), mechanism }
  const frames = readStack(thrown.stack)
  return { type: thrown.name, value: thrown.message, mechanism, stacktrace: frames.length ? { frames } : undefined }
}

/** Reads both forms of a line, "at run (app.js:1:20)" and "run@app.js:1:20"; the service wants the newest call last. */
function readStack(stack = '') {
  return stack.split('\n').reverse().flatMap((line) => {
    const [, place, lineno, colno] = /([^\s(@]+):(\d+):(\d+)\)?$/.exec(line) ?? []
    if (!place)
      return []
    const caller = /^\s*at (.+) \(|^([^@]+)@/.exec(line)
    return [{ filename: place, function: caller?.[1] ?? caller?.[2] ?? '?', lineno: Number(lineno), colno: Number(colno), in_app: true }]
  })
}
