import type { App } from './app'

/** Moves a finger up or to the left, so slowly that nothing goes on scrolling after it. */
export async function drag({ screen }: App, { x, y }: { x: number, y: number }, distance: number, direction: 'up' | 'left' = 'up') {
  const finger = await screen.context().newCDPSession(screen)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', moved = 0) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: type === 'touchEnd' ? [] : [direction === 'up' ? { x, y: y - moved } : { x: x - moved, y }] })
  await touch('touchStart')
  for (let moved = 10; moved < distance; moved += 10)
    await touch('touchMove', moved)
  await touch('touchMove', distance)
  await touch('touchEnd')
  await finger.detach()
}
