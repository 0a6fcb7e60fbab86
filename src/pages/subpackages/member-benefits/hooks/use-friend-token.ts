import { computed } from 'vue'
import { sceneDecode } from '@/api/common'
import { useAnswer } from '@/hooks/page/use-answer'
import { usePageOptions } from '@/utils/page-options'

/**
 * The token of something that a friend has shared. A link contains the token itself. A scanned code has a `scene` with
 * `codeName` in it, for which the services return the token.
 */
export function useFriendToken(codeName: string) {
  const options = usePageOptions()
  const isCode = computed(() => Boolean(options.scene?.includes(codeName)))
  const { answer, state, reload } = useAnswer({
    queryKey: () => ['friend token', options.scene],
    ask: async call => (await sceneDecode<{ token: string }>({ scene: options.scene ?? '' }, call)).token,
    enabled: isCode,
    reloadsOnReturn: false,
    sameForAll: true,
  })
  const token = computed(() => (isCode.value ? answer.value : options.token) ?? '')

  return {
    token,
    /** The load state of a scanned code until its token is known. Otherwise undefined. */
    codeState: computed(() => isCode.value && !token.value ? state.value : undefined),
    readCode: reload,
  }
}
