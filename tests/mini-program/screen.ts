import type { Component } from './component'
import type { Scope, TemplateNode } from './template'
import { callHandler } from './component'
import { evaluate } from './template'

/** An element on screen; `owner` is the component whose template names it. */
export interface Drawn {
  tag: string
  attributes: Record<string, unknown>
  children: (Drawn | string)[]
  owner: Component
  parent?: Drawn
}

/** What the screen must know of a page's or component's files. */
export interface Definition {
  template: TemplateNode
  create: (redraw: (drawn?: () => void) => void) => Component
  /** Its components by tag. */
  uses: (tag: string) => Definition | undefined
}

interface Place {
  owner: Component
  definition: Definition
  scope: Scope
  /** Tells apart what one template draws several times. */
  path: string
  /** What stands between the tags of the component that is being drawn. */
  content: (Drawn | string)[]
}

const slotOf = (drawn: Drawn | string) => typeof drawn === 'string' ? '' : drawn.attributes.slot ?? ''

const ownText = ({ children }: Drawn) => children.filter(child => typeof child === 'string').join('').trim()

/** One page on screen: draws its templates, and brings its components to life and to their end. */
export class Screen {
  readonly page: Component
  private root: (Drawn | string)[] = []
  private readonly components = new Map<string, Component>()
  private readonly drawnKeys = new Set<string>()
  private readonly waiting: (() => void)[] = []
  private isPlanned = false

  constructor(private readonly definition: Definition, route: string, query: Record<string, string>) {
    this.page = definition.create(drawn => this.plan(drawn))
    this.page.components = () => this.componentsOf(this.page)
    Object.assign(this.page, { route, options: query })
    this.page.live('attached')
    this.call('onLoad', query)
    this.call('onShow')
    this.plan(() => this.page.live('ready'))
  }

  call(method: string, ...args: unknown[]) {
    const run = this.page[method]
    return typeof run === 'function' ? run.apply(this.page, args) : undefined
  }

  close() {
    this.call('onUnload')
    this.components.forEach(component => component.live('detached'))
    this.page.live('detached')
  }

  /** All text on screen, a line for each element that has some. */
  text() {
    return this.elements().map(ownText).filter(Boolean).join('\n')
  }

  /** Where its pictures and web pages come from. */
  sources() {
    return this.elements().flatMap(({ attributes: { src } }) => typeof src === 'string' && src ? [src] : [])
  }

  /** Taps the element with this text; the event goes up until somebody listens. */
  tap(text: string) {
    let element = this.elements().find(drawn => ownText(drawn) === text)
    while (element && !callHandler(element, 'tap'))
      element = element.parent
    if (!element)
      throw new Error(`Nothing to tap at "${text}" in:\n${this.text()}`)
  }

  private elements(list = this.root): Drawn[] {
    return list.flatMap(drawn => typeof drawn === 'string' ? [] : [drawn, ...this.elements(drawn.children)])
  }

  private componentsOf(owner: Component) {
    return [...this.components.values()].filter(({ host }) => host?.owner === owner)
  }

  /** Changes of one turn are drawn together. */
  private plan(drawn?: () => void) {
    if (drawn)
      this.waiting.push(drawn)
    if (this.isPlanned)
      return
    this.isPlanned = true
    queueMicrotask(() => {
      this.isPlanned = false
      this.draw()
    })
  }

  private draw() {
    const before = new Map(this.components)
    this.drawnKeys.clear()
    this.root = this.drawAll(this.definition.template.children, {
      owner: this.page,
      definition: this.definition,
      scope: this.page.data,
      path: '',
      content: [],
    })

    for (const [key, component] of this.components) {
      if (!this.drawnKeys.has(key)) {
        this.components.delete(key)
        component.live('detached')
      }
    }
    const created = [...this.components].filter(([key]) => !before.has(key)).reverse()
    created.forEach(([, component]) => component.live('ready'))
    this.waiting.splice(0).forEach(run => run())
  }

  private drawAll(nodes: TemplateNode['children'], place: Place): (Drawn | string)[] {
    /** One branch of the present chain of conditions is drawn already. */
    let isDecided = false
    return nodes.flatMap((node, position) => {
      if (typeof node === 'string')
        return [String(evaluate(node, place.scope) ?? '')]

      const here = { ...place, path: `${place.path}/${position}` }
      const { 'wx:for': list, 'wx:if': first, 'wx:elif': next, 'wx:else': last } = node.attributes
      if (list !== undefined)
        return this.drawList(node, here)
      if (first !== undefined)
        isDecided = false
      if ((first ?? next ?? last) !== undefined) {
        const condition = first ?? next
        if (isDecided || (condition !== undefined && !evaluate(condition, place.scope)))
          return []
        isDecided = true
      }
      return this.drawNode(node, here)
    })
  }

  private drawList({ tag, attributes: { 'wx:for': list, ...attributes }, children }: TemplateNode, place: Place) {
    const { 'wx:for-item': itemName = 'item', 'wx:for-index': indexName = 'index', 'wx:key': keyName = '' } = attributes
    const items = evaluate(list, place.scope) ?? []
    return Object.entries(items).flatMap(([index, item]) => this.drawAll([{ tag, attributes, children }], {
      ...place,
      scope: { ...place.scope, [itemName]: item, [indexName]: Array.isArray(items) ? Number(index) : index },
      path: `${place.path}[${item?.[keyName] ?? index}]`,
    }))
  }

  private drawNode({ tag, attributes: written, children }: TemplateNode, place: Place): (Drawn | string)[] {
    const attributes = Object.fromEntries(Object.entries(written).map(([name, value]) => [name, evaluate(value, place.scope)]))
    if (Array.isArray(attributes.class))
      attributes.class = attributes.class.flat().join(' ')
    if (tag === 'slot')
      return this.fillSlot(attributes, place.content)
    if (tag === 'block')
      return this.drawAll(children, place)

    const drawn: Drawn = { tag, attributes, children: [], owner: place.owner }
    const definition = place.definition.uses(tag)
    if (!definition) {
      drawn.children = this.drawAll(children, place)
    }
    else {
      const component = this.enliven(drawn, definition, place.path)
      const content = this.drawAll(children, place)
      // A path of its own: what stands between the tags has the plain one.
      drawn.children = this.drawAll(definition.template.children, { owner: component, definition, scope: component.data, path: `${place.path}#`, content })
    }
    for (const child of drawn.children) {
      if (typeof child !== 'string')
        child.parent = drawn
    }
    return [drawn]
  }

  private fillSlot({ name = '', slot }: Record<string, unknown>, content: Place['content']) {
    const filling = content.filter(drawn => slotOf(drawn) === name)
    for (const drawn of filling) {
      // It may go on into a slot of the next component.
      if (typeof drawn !== 'string')
        drawn.attributes.slot = slot
    }
    return filling
  }

  private enliven(host: Drawn, definition: Definition, key: string) {
    this.drawnKeys.add(key)
    const known = this.components.get(key)
    const component = known ?? definition.create(drawn => this.plan(drawn))
    component.host = host
    component.setProperties(host.attributes)
    if (!known) {
      component.components = () => this.componentsOf(component)
      this.components.set(key, component)
      component.live('attached')
    }
    return component
  }
}
