import { computed } from 'vue'
import { sceneDecode } from '@/api/common'
import { useAnswer } from '@/hooks/page/use-answer'
import { usePageOptions } from '@/utils/page-options'

/** The token of what a friend passes on. A link names it; a scanned code, whose scene holds `codeName`, stands for it. */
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
    /** Of a code that has given no token yet. */
    codeState: computed(() => isCode.value && !token.value ? state.value : undefined),
    readCode: reload,
  }
}
