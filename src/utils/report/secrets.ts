const SECRET_FIELDS = new Set([
  'pwd',
  'password',
  'verify',
  'code',
  'js_code',
  'encryptedData',
  'iv',
  'access_token',
  'refresh_token',
  'token',
  'authorizationCode',
  'identityToken',
])

/** For `JSON.stringify`: empties the fields that hold passwords, codes and tokens, at any depth. */
export const blankSecrets = (key: string, value: unknown) => SECRET_FIELDS.has(key) ? '' : value

/** Calls whose parameters and answers are codes and tokens, whatever the fields are called. */
export const isLoginCall = (url: string) => /v1\/(?:applogin|auth)\//.test(url)
