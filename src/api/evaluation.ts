import { requestClient } from '@/utils/request/request'

export const getEvaluationCenter = <Answer>(body: object) => requestClient.post<Answer>('api/evaluation/center/', body)

export const likeEvaluation = <Answer>(body: object) => requestClient.post<Answer>('api/evaluation/like', body)
