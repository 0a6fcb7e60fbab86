import { requestClient } from '@/utils/request/request'

export const getMemberCenterInfo = <Answer>(city: string) => requestClient.post<Answer>('api/member/centerInfo', { city })

export function getNewUserInfo<Answer>(body: object) {
  return requestClient.post<Answer>('api/newuser/info', body, { showError: false })
}

export function getQuestionnaireQuestions<Answer>(body?: object) {
  return requestClient.post<Answer>('api/member/questionnaireQuestions', body)
}

export const submitProfile = <Answer>(body: object) => requestClient.post<Answer>('api/member/submitProfile', body)

export function getPreferenceQuestionnaire<Answer>(body?: object) {
  return requestClient.post<Answer>('api/member/preferenceQuestionnaire', body)
}

export const getEnergyConfig = <Answer>() => requestClient.post<Answer>('api/user/energyconfig')

export const getEnergyList = <Answer>(page: number) => requestClient.post<Answer>('api/user/energylist', { page })
