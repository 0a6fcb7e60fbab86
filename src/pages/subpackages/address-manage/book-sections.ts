import type { AddressRecord } from '@/api/types'

type Carrier = 'instant' | 'nationwide'

/** A text about a section of addresses. The name of `carrier`, if set, stands between `before` and `after`. */
export interface Notice {
  before: string
  carrier?: Carrier
  after?: string
}

export interface AddressSection {
  /** Says above the addresses what sets them apart. Without addresses, it is shown in a box in their place. */
  notice?: Notice
  addresses: AddressRecord[]
  isGrouped?: boolean
  /** False if the addresses are out of the store's delivery range. */
  isService?: boolean
  /** A picked address keeps the store that the address book was opened for, if that store delivers there. */
  keepsStore?: boolean
  /** A store's rider delivers to these addresses, so they can't be picked for delivery by parcel. */
  isInstantAddress?: boolean
}

interface Lists {
  served: AddressRecord[]
  unserved: AddressRecord[]
  instant: AddressRecord[]
  nationwide: AddressRecord[]
}

interface View {
  isSelecting: boolean
  isSplit: boolean
  /** The customer buys for delivery by parcel. */
  isNationwide: boolean
  city?: string
}

/** Divides the saved addresses into the sections of the address book, from top to bottom. */
export function arrangeAddresses({ served, unserved, instant, nationwide }: Lists, view: View): AddressSection[] {
  if (view.city || !view.isSelecting) {
    const addresses = [...served, ...unserved, ...instant, ...nationwide]
    return [{ addresses: view.city ? addresses.filter(({ city }) => city === view.city) : addresses }]
  }
  if (!view.isSplit) {
    return [
      { addresses: served, isGrouped: true, keepsStore: true },
      { addresses: unserved, isGrouped: true, keepsStore: true, isService: false, notice: { before: '以下地址超出当前门店配送范围' } },
    ].filter(({ addresses }) => addresses.length)
  }

  const [first, second] = view.isNationwide
    ? [
        sectionOf(instant, 'instant'),
        { ...sectionOf(nationwide, 'nationwide'), notice: { before: '以下地址仅可', carrier: 'nationwide' as const } },
      ]
    : [
        sectionOf(nationwide, 'nationwide'),
        {
          ...sectionOf(instant, 'instant'),
          isInstantAddress: true,
          notice: { before: '以下地址可选择', carrier: 'instant' as const, after: '服务，无需选择全国送' },
        },
      ]
  return second.addresses.length ? [first, second] : [first]
}

/** Makes the section of the addresses that a carrier reaches. If there are none, a notice says so. */
function sectionOf(addresses: AddressRecord[], carrier: Carrier): AddressSection {
  return {
    addresses,
    isGrouped: true,
    keepsStore: true,
    ...(!addresses.length && { notice: { before: '暂无支持', carrier, after: '的地址' } }),
  }
}

/** By city, in the order of each city's first address. */
export function groupByCity(addresses: AddressRecord[]) {
  const cities = [...new Set(addresses.map(({ city }) => city))]
  return cities.map(city => ({ city, addresses: addresses.filter(address => address.city === city) }))
}
