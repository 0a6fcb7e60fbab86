import { requestClient, userCenterClient } from '@/utils/request/request'

/** A self-checkout machine and the store that it stands in. */
export interface MachineRecord {
  store_id: string
  name?: string
  device_no?: string
}

export const getStoreNameByDevice = (device_no: string) => requestClient.post<MachineRecord>('api/store/getstorenamebydevice', { device_no })

/** Lets the machine that showed the ticket log in as the member. */
export const authorizeMachine = (ticket: string) => userCenterClient.post('v1/applogin/authorize', { ticket }, { showError: false })
