import type { BindFields } from './bind-rules'
import { reactive } from 'vue'
import { bindElectronicCard, bindPhysicalCard, sendCardCode, STORED_CARDS_KEY } from '@/api/stored-cards'
import { queueToast } from '@/constants/common'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useSubmit } from '@/hooks/page/use-submit'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useCountDown } from '@/hooks/time/use-count-down'
import { scanBarcode } from '@/platform/scan'
import { oneAtATime } from '@/utils/one-at-a-time'
import { refreshOrderAccount } from '@/utils/order-events'
import { queryClient } from '@/utils/query-client'
import { ELECTRONIC_FIELDS, findFault, PHYSICAL_FIELDS } from './bind-rules'

/**
 * Binds a card to the member's account. A physical card needs its number and password. An electronic card needs the
 * channel number or identity document that is kept with it, and an SMS code.
 */
export function useBindCard(isPhysical: () => boolean) {
  const fields = reactive<BindFields>({ code: '', phone: '', captcha: '', number: '', password: '' })
  const { location } = useStoreInfo()
  const { goBack } = usePageMoves()
  const { countDown, isPending, start } = useCountDown()
  const once = oneAtATime()

  const sendCode = () => once('code', async () => {
    if (isPending.value)
      return
    const fault = findFault(fields, ['phone'])
    if (fault)
      return queueToast(fault)
    try {
      await sendCardCode(fields.phone)
      start()
    }
    catch (error) {
      console.error(error)
    }
  })

  async function scan() {
    const barcode = await scanBarcode()
    if (!barcode)
      return
    if (!/^\d+$/.test(barcode.text))
      queueToast('未识别到有效卡号')
    else if (barcode.format === 'UPC_E')
      queueToast('卡号格式错误，请重新扫描')
    else
      fields.number = barcode.text
  }

  async function send({ code, phone, captcha, number, password }: BindFields) {
    if (isPhysical())
      return bindPhysicalCard({ card_no: number, pwd: password })
    if (await bindElectronicCard({ city: location.value?.city || undefined, identity: code, mobile: phone, verify: captcha }))
      return
    queueToast('绑定失败')
    throw new Error('No such card')
  }

  function leadOn() {
    goBack()
    queueToast('绑定成功')
    refreshOrderAccount()
    queryClient.invalidateQueries({ queryKey: STORED_CARDS_KEY })
  }

  const { submit, isSending } = useSubmit(send, leadOn)

  function bind() {
    const fault = findFault(fields, isPhysical() ? PHYSICAL_FIELDS : ELECTRONIC_FIELDS)
    if (fault)
      queueToast(fault)
    else
      submit({ ...fields })
  }

  return { fields, countDown, isPending, sendCode, scan, bind, isSending }
}
