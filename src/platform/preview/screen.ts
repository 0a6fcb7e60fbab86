/**
 * Lays a screen of the pretended phone over the app; the result takes it away.
 * Elements name in `data-tap` what a tap on them does. One `--dp` is a design pixel.
 */
export function showScreen(markup: string, taps: Record<string, () => void>): () => void {
  const screen = document.createElement('div')
  screen.style.cssText = '--dp:calc(100vw / 375);position:fixed;inset:0;z-index:1000;font-size:calc(14 * var(--dp));line-height:1.4'
  screen.innerHTML = markup
  screen.addEventListener('click', ({ target }) => {
    const tapped = target instanceof Element && target.closest('[data-tap]')
    if (tapped)
      taps[tapped.getAttribute('data-tap') ?? '']?.()
  })
  document.body.append(screen)
  const close = () => screen.remove()
  // The browser's back button.
  addEventListener('popstate', close, { once: true })
  return close
}
