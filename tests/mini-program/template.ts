import { compileFunction } from 'node:vm'

/** An element of a WXML template as written. */
export interface TemplateNode {
  tag: string
  attributes: Record<string, string>
  children: (TemplateNode | string)[]
}

const TOKEN = /<(\/?)([\w-]+)((?:\s+[\w:.-]+(?:="[^"]*")?)*)\s*(\/?)>|([^<]+)/g
const ATTRIBUTE = /([\w:.-]+)(?:="([^"]*)")?/g

export function parseTemplate(source: string): TemplateNode {
  const root: TemplateNode = { tag: 'block', attributes: {}, children: [] }
  const open = [root]
  for (const [, closes, tag, attributes, isEmpty, text] of source.matchAll(TOKEN)) {
    const { children } = open[open.length - 1]
    if (text) {
      children.push(text)
    }
    else if (closes) {
      open.pop()
    }
    else {
      const node = { tag, attributes: Object.fromEntries([...attributes.matchAll(ATTRIBUTE)].map(([, name, value = '']) => [name, value])), children: [] }
      children.push(node)
      if (!isEmpty)
        open.push(node)
    }
  }
  return root
}

export type Scope = Record<string, unknown>

const compiled = new Map<string, (scope: Scope) => unknown>()

/** The value of a text with `{{ expressions }}`; what does not exist is undefined, at any depth. */
export function evaluate(text: string, scope: Scope): unknown {
  const whole = /^\{\{((?:(?!\}\}).)*)\}\}$/s.exec(text)
  if (whole)
    return run(whole[1], scope)
  return text.replace(/\{\{(.*?)\}\}/gs, (_, expression: string) => String(run(expression, scope) ?? ''))
}

function run(expression: string, scope: Scope) {
  let read = compiled.get(expression)
  if (!read) {
    read = compileFunction(`with (scope) return (${expression})`, ['scope']) as (scope: Scope) => unknown
    compiled.set(expression, read)
  }
  try {
    return read(new Proxy(scope, { has: () => true }))
  }
  catch (error) {
    if (error instanceof TypeError)
      return undefined
    throw error
  }
}
