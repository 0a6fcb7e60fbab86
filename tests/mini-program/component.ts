import type { Drawn } from './screen'

type Method = (this: Component, ...args: unknown[]) => unknown
type Lifetime = 'created' | 'attached' | 'ready' | 'detached'

/** What a script hands to the mini program's `Component()`. */
export interface ComponentOptions {
  properties?: Record<string, { value?: unknown, observer?: Method } | null>
  methods?: Record<string, Method>
  observers?: Record<string, Method>
  lifetimes?: Partial<Record<Lifetime, Method>>
  created?: Method
}

/** A page or component as the script layer holds it; the app finds its methods on it too. */
export class Component {
  [name: string]: unknown

  readonly data: Record<string, unknown> = {}
  readonly properties = this.data
  /** The tag that stands for it in its owner's template; a page has none. */
  host?: Drawn

  // Kept from the app, which writes names of its own here.
  readonly #options: ComponentOptions
  readonly #redraw: (drawn?: () => void) => void

  constructor(readonly is: string, options: ComponentOptions, redraw: (drawn?: () => void) => void) {
    this.#options = options
    this.#redraw = redraw
    for (const [name, property] of Object.entries(options.properties ?? {}))
      this.data[name] = copy(property?.value)
    Object.assign(this, options.methods)
    this.live('created')
  }

  live(lifetime: Lifetime) {
    const run = this.#options.lifetimes?.[lifetime] ?? (lifetime === 'created' ? this.#options.created : undefined)
    run?.call(this)
  }

  /** Takes the attributes of its tag that it declares as properties. */
  setProperties(attributes: Record<string, unknown>) {
    for (const [name, value] of Object.entries(attributes)) {
      const property = name.replace(/-(\w)/g, (_, letter: string) => letter.toUpperCase())
      const isKnown = this.#options.properties && property in this.#options.properties
      // A list in a template is a new one at each drawing.
      if (!isKnown || JSON.stringify(this.data[property]) === JSON.stringify(value))
        continue
      const previous = this.data[property]
      this.data[property] = value
      this.#options.properties?.[property]?.observer?.call(this, value, previous)
      this.#options.observers?.[property]?.call(this, value)
    }
  }

  setData(changes: Record<string, unknown>, drawn?: () => void) {
    for (const [path, value] of Object.entries(changes))
      write(this.data, path, copy(value))
    this.#redraw(drawn?.bind(this))
  }

  triggerEvent(name: string, detail: unknown) {
    if (this.host)
      callHandler(this.host, name, detail)
  }

  selectAllComponents(selector: string): Component[] {
    return this.components().filter(({ host }) => ` ${host?.attributes.class} `.includes(` ${selector.slice(1)} `))
  }

  selectComponent(selector: string) {
    return this.selectAllComponents(selector)[0] ?? null
  }

  /** The components of its own template; the screen fills it in. */
  components: () => Component[] = () => []
}

/** Calls what a tag's owner bound to an event; false when nothing is. */
export function callHandler({ attributes, owner }: Drawn, event: string, detail: unknown = {}) {
  const handler = ['bind', 'bind:', 'catch', 'catch:'].map(prefix => attributes[prefix + event]).find(Boolean)
  const method = owner[String(handler)]
  if (typeof method !== 'function')
    return false
  const target = { id: attributes.id ?? '', dataset: {} }
  method.call(owner, { type: event, timeStamp: Date.now(), detail, target, currentTarget: target })
  return true
}

/** What crosses to the view layer crosses as JSON text. */
function copy(value: unknown) {
  return value === undefined ? undefined : JSON.parse(JSON.stringify(value))
}

/** Writes to a path such as `list[0].name`. */
function write(data: Record<string, unknown>, path: string, value: unknown) {
  const keys = path.split(/[.[\]]+/).filter(Boolean)
  const last = keys.pop() ?? ''
  const holder = keys.reduce((parent, key) => (parent[key] ??= {}) as Record<string, unknown>, data)
  holder[last] = value
}
