/** What each service of the phone answers until a journey chooses otherwise. `src/platform` lists all answers. */
const DEFAULTS = {
  'phone': 'Android',
  'start': '桌面图标',
  'location': '厦门',
  'permission-notification': '允许',
  'permission-album': '允许',
  'permission-call': '允许',
  'permission-camera': '允许',
  'carrier': '可用',
  'captcha': '通过',
  'wechat': '已安装',
  'apple': '已登录',
  'alipay': '已安装',
  'payment': '成功',
  'traffic': '直连',
  'app-market': '可以打开',
  'app-shortcut': '正常',
  'screen-capture': '正常',
  'brightness': '0.4',
}

export type ServiceName = keyof typeof DEFAULTS

export class Answers {
  private readonly chosen: Record<ServiceName, string> = { ...DEFAULTS }

  get(service: ServiceName) {
    return this.chosen[service]
  }

  set(service: string, answer: string) {
    if (!isServiceName(service))
      throw new Error(`The phone has no service "${service}"`)
    this.chosen[service] = answer
  }
}

function isServiceName(name: string): name is ServiceName {
  return name in DEFAULTS
}
