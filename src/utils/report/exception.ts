import type { ReportedException } from './client'
import { blankSecrets } from './secrets'

/** Returns the value as JSON, or by `String()` if it has no JSON form. Returns nothing for undefined and null. */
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

/** Returns the fields of a record. One that has no JSON form, because it refers to itself, becomes a text. */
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

/** Describes whatever was thrown: an error with its name and stack, anything else as text. */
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
