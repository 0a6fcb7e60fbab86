import { requestClient } from '@/utils/request/request'

export function postAppLog(events: object[]) {
  return requestClient.post('api/applog/take', events, { apiService: 'track', showError: false, skipLogReport: true })
}
