import { gradient, sign, svg, words } from './draw'

const logo = () => svg(176, 176, `<defs>${gradient('green', '#00A078', '#005A46')}</defs><rect width="176" height="176" rx="40" fill="url(#green)"/>${sign('leaf-fill', 88, 70, 84, '#fff')}${words('禾岚', 88, 136, 34, '#fff')}`)

/** Pictures for the pages about the app and the account. */
export const ACCOUNT_PICTURES: Record<string, () => string> = {
  'qorapp/imgs/user-center/setting/logo.png': logo,
  'qorapp/icons/success.png': () => svg(96, 96, sign('check-circle-fill', 48, 48, 96, '#005A46')),
}
