import type { Advert, IndexModule, IndexModuleOf } from '@/api/home'
import { IndexModuleKey } from '@/constants/home'

const { CATEGORY, WAISTAD, SCENE_GUIDE, COOK_BOOK_PLAN, TRY_ACTIVITY, TOPIC } = IndexModuleKey
const WHOLE_ROW: IndexModuleKey[] = [CATEGORY, WAISTAD]
const HALF_ROW: IndexModuleKey[] = [SCENE_GUIDE, COOK_BOOK_PLAN, TRY_ACTIVITY, TOPIC]

export function findIndexModule<Key extends IndexModuleKey>(modules: IndexModule[] | null | undefined, key: Key) {
  const position = modules?.findIndex(one => one.module_key === key) ?? -1
  const module = modules?.[position]
  return module && isOfKind(module, key) ? { module, position } : undefined
}

function isOfKind<Key extends IndexModuleKey>(module: IndexModule, key: Key): module is Extract<IndexModule, IndexModuleOf<Key>> {
  return module.module_key === key
}

/** Whether a module of the two-column grid takes a row for itself; modules that the grid does not show don't count. */
export function isFullWidthModule(modules: IndexModule[], position: number) {
  const key = modules[position]?.module_key
  if (!key || !HALF_ROW.includes(key))
    return WHOLE_ROW.includes(key)
  const isShown = ({ module_key }: IndexModule) => [...HALF_ROW, ...WHOLE_ROW].includes(module_key)
  const before = modules.slice(0, position).filter(isShown)
  const sinceRow = before.reduce((count, { module_key }) => WHOLE_ROW.includes(module_key) ? 0 : count + 1, 0)
  if (sinceRow % 2)
    return false
  const next = modules.slice(position + 1).find(isShown)
  return !next || WHOLE_ROW.includes(next.module_key)
}

const TOPIC_PLACES = 4

/** Returns as many topics as fill the rows together with the other half-row modules, without a gap; at least one. */
export function limitTopics(topics: Advert[] | null | undefined, othersShown: number) {
  const count = Math.min(topics?.length ?? 0, TOPIC_PLACES - othersShown)
  return topics?.slice(0, Math.max(1, count - (count + othersShown) % 2)) ?? []
}
