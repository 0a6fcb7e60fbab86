import type { Advert } from '@/api/home'
import type { NavTarget } from '@/utils/navigation'
import { useSourceStore } from '@/store/modules/source'
import { navigate } from '@/store/navigate'
import { recordEvent } from '@/store/track-event'

/** A part of the home page that opens another page, described as in the tracking events. */
export interface HomeFunction {
  module_name: string
  function_id: string
  function_name?: string
}

export const HOME_TAP = 'mp_zava_home_function_clk'

export function functionOf(module_name: string, { advert_id, name }: Pick<Advert, 'advert_id' | 'name'>): HomeFunction {
  return { module_name, function_id: advert_id, function_name: name }
}

export const trackSeen = (place: HomeFunction) => recordEvent('mp_zava_home_function_imp', { ...place })

/** Opens a page. Tracking counts what the customer does there for the `place` that they came from. */
export function openFunction(target: NavTarget, place: HomeFunction) {
  useSourceStore().setSource(place)
  navigate(target, { trackName: HOME_TAP, ...place })
}

const SCENE_MARK = 'scene='

/** Returns the scene code in a path, or undefined if there is none. An empty code leads nowhere. */
export function findScene(path?: string | null) {
  const markStart = path?.indexOf(SCENE_MARK) ?? -1
  return markStart < 0 ? undefined : path?.slice(markStart + SCENE_MARK.length)
}
