import type { PointsSummary } from '@/api/points-shop'
import { navigate } from '@/store/navigate'
import { toNumber } from '@/utils/numeric'
import { pageUrl } from '@/utils/page-options'

export function openPointsRules({ score_rule_url }: PointsSummary) {
  navigate({ path: pageUrl('/pages/subpackages/credit-shop/rules/index', { rulesUrl: score_rule_url }) })
}

export function openExpiringPoints({ expired_score, expired_score_time, before_expired_score, score_rule_url }: PointsSummary) {
  navigate({
    path: pageUrl('/pages/subpackages/credit-shop/expired-points-detail/index', {
      expired_score: toNumber(expired_score),
      expired_score_time: toNumber(expired_score_time),
      before_expired_score: toNumber(before_expired_score),
      rulesUrl: score_rule_url,
    }),
  })
}
