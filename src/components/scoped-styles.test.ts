import { readdirSync, readFileSync } from 'node:fs'
import { dirname, relative, resolve } from 'node:path'
import { fileURLToPath } from 'node:url'
import { expect, it } from 'vitest'
import { parse } from 'vue/compiler-sfc'

const src = fileURLToPath(new URL('..', import.meta.url))
const files = readdirSync(src, { recursive: true, encoding: 'utf8' }).filter(path => path.endsWith('.vue')).map(path => resolve(src, path))
const ELEMENT = 1
const ATTRIBUTE = 6

const components = new Map(files.map((file) => {
  const { template, styles, scriptSetup } = parse(readFileSync(file, 'utf8')).descriptor
  const roots = (template?.ast?.children ?? []).filter(node => node.type === ELEMENT)
  const classes = roots.flatMap(({ props }) => props.flatMap(prop => prop.type === ATTRIBUTE && prop.name === 'class' ? prop.value?.content.split(/\s+/) ?? [] : []))
  const styled = styles.filter(({ scoped }) => scoped).flatMap(({ content }) => [...content.matchAll(/\.([a-z][\w-]*)/g)].map(([, name]) => name))
  const children = [...(scriptSetup?.content ?? '').matchAll(/from '(.+\.vue)'/g)].map(([, path]) =>
    path.startsWith('@/') ? resolve(src, path.slice(2)) : resolve(dirname(file), path))
  return [file, { classes, styled, children }] as const
}))

// A component's scoped styles also apply to the root elements of the components that it draws.
it('gives no root of a component a class that the components around it style', () => {
  const clashes = [...components].flatMap(([file, { styled, children }]) => children.flatMap(child =>
    (components.get(child)?.classes ?? []).filter(name => styled.includes(name)).map(name => `${relative(src, file)} styles .${name} of ${relative(src, child)}`)))
  expect(clashes).toEqual([])
})
