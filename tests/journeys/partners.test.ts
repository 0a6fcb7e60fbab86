import { SmsType } from '../../src/constants/login'
import { journey, journeyExcept } from './journey'

const EMPLOYEE = '13900000017'

journey('brings the e-coupons of an employer, whose number is not the member\'s own', async ({ app }) => {
  app.expectErrors(/240717|100033/)
  await app.open()
  await app.logIn()
  await app.text('禾岚会展店').waitFor()
  const icon = `${app.services.url}/services/files/xcx/partners/ludao.png`
  await app.open(`pages/subpackages/authorize/index?appid=partner-1&name=${encodeURIComponent('鹭岛航运')}&icon=${encodeURIComponent(icon)}`)
  await app.tap('同意授权我的信息')
  await app.text('员工手机号一致').waitFor()
  await app.screenshot('partner-consent')
  await app.tap('同意授权')
  await app.text('验证失败').waitFor()
  await app.tap('切换手机号')

  const [mobile, code] = [0, 1].map(at => app.page().locator('input:visible').nth(at))
  await mobile.fill(EMPLOYEE)
  await app.tap('获取验证码')
  await app.text(/秒后重新获取/).waitFor()
  await code.fill('000000')
  await app.tap('确定')
  await app.text('*验证码错误，请重新输入').waitFor()
  await app.screenshot('partner-number')
  await code.fill(app.services.chain.sms.codeFor(EMPLOYEE, SmsType.BIND_PARTNER) ?? '')
  await app.tap('确定')
  await app.text('授权成功').waitFor()
  await app.screenshot('partner-success')
  await app.tap('查看电子券')
  await app.text('鹭岛航运员工餐券').waitFor()
})

journeyExcept({ 'mini-program': 'another mini program opens' })('leads to an insurance broker only who has read the disclaimer', async ({ app }) => {
  await app.open()
  await app.logIn()
  await app.text('禾岚会展店').waitFor()
  await app.open('pages/subpackages/vov-uro-rud/index')
  await app.page().locator('.go').click()
  await app.screenshot('insurance')
  await app.tap('取消')
  await app.page().locator('.go').click()
  await app.tap('确定')
  await app.page().frameLocator('iframe').getByRole('heading', { name: '惠厦保' }).waitFor()
})
