import type { ComponentPublicInstance } from 'vue'
import { expect, it, vi } from 'vitest'
import { createHost } from '../../../../tests/host'

it('draws again after a picture got stuck', async () => {
  createHost()
  const picture = async ({ src }: { src: string }) => ({ path: `local-${src}`, width: 750, height: 1334 })
  Object.assign(uni, { getImageInfo: vi.fn(picture).mockReturnValueOnce(new Promise(() => {})) })
  const { useShareDrawing } = await import('./use-share-drawing')
  vi.spyOn(await import('@/utils/canvas-poster'), 'renderPicture').mockResolvedValue('drawn.png')
  const { drawShareImage } = useShareDrawing({ bgImg: 'poster.png', miniQrCode: 'code.png' })
  const draw = () => drawShareImage({} as ComponentPublicInstance, 80, 36, 8)

  void draw()
  await expect(draw()).resolves.toBe('drawn.png')
})
