import type { TopicLink } from '@/api/topics'
import { navigate } from '@/store/navigate'
import { decodeValue } from '@/utils/page-options'

const TOPIC_BY_CODE = 'special-topic/index?scene='

/** Follows a link of a topic. The code of another topic changes this page; everything else opens a new one. */
export function followLink({ path, path_url, appid }: TopicLink, openScene: (code: string) => void) {
  if (!path?.includes(TOPIC_BY_CODE))
    return void navigate({ path, pathUrl: path_url, appId: appid })
  const [, code] = path.split('scene=')
  if (code)
    openScene(decodeValue(code))
}
