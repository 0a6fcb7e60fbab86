import type { OpenStoreSuggestion } from '../../src/api/open-store'
import type { CallContext, Calls } from '../core'
import type { PageFields } from '../records'
import { fileUrl, Refusal } from '../core'
import { secondsOf } from '../data/orders'
import { REASONS } from '../data/store-suggestions'
import { pageOf } from '../records'

export const storeSuggestionCalls: Calls = {
  'api/suggest/openstore': () => ({
    season: REASONS,
    title: '下一家禾岚，开在您身边',
    ueditor: '<p>告诉我们您希望禾岚开在哪里，选址时会优先考虑<strong>推荐最多</strong>的地方。</p><p>若在您推荐的位置开店，将邀请您参加开业仪式。</p>',
  }),
  'api/suggest/saveopenstore': save,
  'api/suggest/myopenstore': list,
}

function save(suggestion: OpenStoreSuggestion, { chain, requireMember }: CallContext) {
  const { storeSuggestions } = requireMember()
  if (!suggestion.mobile || !suggestion.district)
    throw new Refusal('请填写完整')
  storeSuggestions.unshift({ ...suggestion, at: secondsOf(chain.clock.now()) })
}

function list(page: PageFields, { headers, requireMember }: CallContext) {
  const { storeSuggestions } = requireMember()
  return {
    list: pageOf(storeSuggestions, page).map(({ district, reason, desc, pics, at }) => ({
      district,
      reason,
      desc,
      created_time: at,
      pics: pics.map(pic => pic.startsWith('http') ? pic : fileUrl(headers, `qorapp/reviews/photo/${pic}.png`)),
    })),
  }
}
