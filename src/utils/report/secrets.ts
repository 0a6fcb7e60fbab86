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
  'authorizationcode',
  'identitytoken',
  'authorization',
  'cookies',
  'set-cookie',
])

/** For `JSON.stringify`: empties the fields that hold passwords, codes and tokens, at any depth. */
export const blankSecrets = (key: string, value: unknown) => SECRET_FIELDS.has(key.toLowerCase()) ? '' : value

/** Calls whose parameters and answers are codes and tokens, whatever the fields are called. */
export const isLoginCall = (url: string) => /v1\/(?:applogin|auth)\//.test(url)
