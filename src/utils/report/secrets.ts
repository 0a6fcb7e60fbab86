/** In lower case: services and headers write them in several ways. */
const SECRET_FIELDS = new Set([
  'pwd',
  'password',
  'card_no',
  'qrcode',
  'identity',
  'verify',
  'code',
  'js_code',
  'encrypteddata',
  'iv',
  'access_token',
  'refresh_token',
  'token',
  'send_token',
  'share_token',
  'sharetoken',
  'coupon_code',
  'authorizationcode',
  'identitytoken',
  'authorization',
  'cookies',
  'set-cookie',
])

const isSecret = (key: string) => SECRET_FIELDS.has(key.toLowerCase())

/** For `JSON.stringify`: empties the fields that hold passwords, codes and tokens, at any depth. */
export const blankSecrets = (key: string, value: unknown) => isSecret(key) ? '' : value

/** The same for an address: with some links one can take what was meant for a friend, and in others a guest's number waits for its code. */
export function blankSecretsInUrl(url: string) {
  return url.replace(/([?&]([^=&]+)=)[^&]*/g, (pair, start: string, key: string) => isSecret(key) || key === 'mobile' ? start : pair)
}

/** Calls whose parameters and answers are codes and tokens, whatever the fields are called. */
export const isLoginCall = (url: string) => /v1\/(?:applogin|auth)\//.test(url)
