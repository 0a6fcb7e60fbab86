export interface StoreRecord {
  store_id: number
  name: string
  store_code: string
  code: string
  company_id: string
  company_name: string
  service_store_id?: number
  half_period_list: { title: string, push_time: string, receive_time: string }[]
  entity_store_id?: number
  alias_name?: string
  is_deliverable: boolean
  delivery_type_list: { delivery_type: number, name: string }[]
}
