import { afterAll, expect, it } from 'vitest'
import { startServices } from '../../../../../services/server'
import { createHost, enterStore, mountHook } from '../../../../../tests/host'

const services = await startServices()
const [member] = services.chain.members.all
afterAll(services.stop)

it('counts what is under review, also when the page opens for the second time', async () => {
  createHost({ services, page: 'pages/subpackages/taste-test/test-list/index' })
  const { useMyTests } = await import('./use-my-tests')
  const openPage = async () => {
    const page = await mountHook(() => useMyTests())
    await enterStore(services, undefined, member)
    return page
  }
  const badges = ({ result }: Awaited<ReturnType<typeof openPage>>) => result.tabs.value.flatMap(({ badge }) => badge ?? [])

  const first = await openPage()
  await expect.poll(() => badges(first)).toEqual([1])
  first.unmount()
  const second = await openPage()
  expect(badges(second)).toEqual([1])
})
