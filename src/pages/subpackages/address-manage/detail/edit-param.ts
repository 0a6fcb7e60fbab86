import * as v from 'valibot'

/** The services write house numbers and mobile numbers as text or as numbers. */
const text = v.pipe(v.nullish(v.union([v.string(), v.number()]), ''), v.transform(String))
const id = v.nullish(v.union([v.string(), v.number()]), '')
const coordinate = v.optional(v.pipe(v.union([v.string(), v.number()]), v.transform(Number), v.finite()))

const editParamSchema = v.object({
  addressId: v.pipe(v.union([v.string(), v.number()]), v.transform(String), v.nonEmpty()),
  address: text,
  city: text,
  /** The consignee's name. */
  name: text,
  district: text,
  houseNumber: text,
  mobile: text,
  tag: text,
  isDefault: v.optional(v.boolean(), false),
  provinceId: id,
  cityId: id,
  districtId: id,
  isPreSaleAddress: v.optional(v.boolean(), false),
  province: text,
  latitude: coordinate,
  longitude: coordinate,
})

/**
 * Reads the address to edit, which the form's link contains as JSON. Returns nothing if that is no valid address,
 * because a link from outside the app may contain anything.
 */
export function readEditParam(json = '') {
  try {
    return v.parse(editParamSchema, JSON.parse(json))
  }
  catch (error) {
    if (json)
      console.error(error)
  }
}
