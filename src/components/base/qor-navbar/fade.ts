/** How far the page scrolls until a transparent bar has become white, in device pixels. */
export const FADE_DISTANCE = 50

export interface NavbarColors {
  bgColor: string
  fontColor: string
  scrollTop: number
  whiteFrom?: number
}

/** A bar's colours while the page scrolls under it. */
export function fadeNavbar({ bgColor, fontColor, scrollTop, whiteFrom }: NavbarColors) {
  if (whiteFrom !== undefined)
    return scrollTop < whiteFrom ? { background: bgColor, color: fontColor } : { background: '#fff', color: '#000' }
  const progress = Math.min(Math.max(scrollTop / FADE_DISTANCE, 0), 1)
  return {
    background: bgColor === 'transparent' && scrollTop !== 0 ? `rgba(255, 255, 255, ${progress})` : bgColor,
    color: bgColor === '#fff' && progress > 0.5 ? '#000' : fontColor,
  }
}
