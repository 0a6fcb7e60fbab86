import { presetUni } from '@uni-helper/unocss-preset-uni'
import { defineConfig } from 'unocss'
import { themeColors } from './src/constants/theme'

/** Converts design pixels into `rpx`. The screen is 375 design pixels wide, which is 750rpx. */
const dp = (pixels: number) => `${pixels * 2}rpx`

const { blue, green, linearGradient, neutral, orange, red } = themeColors
const gradient = (name: keyof typeof linearGradient) => `bg-[${linearGradient[name].replace(/ /g, '_')}]`

/** Lists the line widths, because the preset counts one that is missing here in device pixels. */
const lineWidths = Object.fromEntries([['DEFAULT', dp(1)], ...Array.from({ length: 201 }, (_, halves) => [halves / 2, dp(halves / 2)])])

export default defineConfig({
  presets: [presetUni({ attributify: false, remRpx: false })],
  // In a template, `!visible` is a negated flag, not a utility class: for the mini program, the preset would rename it.
  blocklist: [/^![a-z]+$/i],
  // Makes `p-20` 20 design pixels. The preset turns the number into rem, divided by four.
  postprocess: (util) => {
    for (const entry of util.entries) {
      if (typeof entry[1] === 'string')
        entry[1] = entry[1].replace(/(-?(?:\d*\.)?\d+)rem\b/g, (_, rem: string) => dp(Number(rem) * 4))
    }
  },
  // `vite.config.ts` finds the utility classes by this mark.
  preflights: [{ getCSS: () => '/*! utilities */' }],
  theme: {
    colors: {
      primary: green.green10,
      orange: orange.orange10,
      red: red.red10,
      blue: blue.blue10,
      green: '#00A078',
      white: '#FFFFFF',
      black: '#000000',
      neutral: {
        '1B': neutral.text,
        '66': neutral.textSecondary,
        '99': neutral.textTertiary,
        'BB': neutral.textQuaternary,
        'EE': neutral.border,
        'FF': neutral.bgContainer,
      },
      gray: { 200: neutral.border, 300: '#DDDDDD', 400: neutral.textQuaternary },
    },
    fontSize: {
      'xxs': [dp(9), dp(12)],
      'xs': [dp(10), dp(14)],
      'sm': [dp(12), dp(17)],
      'base': [dp(14), dp(20)],
      'lg': [dp(16), dp(23)],
      'xl': [dp(18), dp(26)],
      '2xl': [dp(20), dp(28)],
      '3xl': [dp(24), dp(34)],
      '4xl': [dp(32), dp(44)],
    },
    borderRadius: {
      'DEFAULT': dp(4),
      'xs': dp(2),
      'sm': dp(4),
      'md': dp(6),
      'lg': dp(8),
      'xl': dp(12),
      '2xl': dp(16),
      '3xl': dp(24),
      'full': '9999px',
    },
    lineWidth: lineWidths,
  },
  rules: [
    // In the preview, the window's height includes the title bar.
    ['h-page', { height: 'calc(100vh - var(--window-top, 0px))' }],
  ],
  shortcuts: {
    'bg-gradient-green': gradient('green'),
    'bg-gradient-orange': gradient('orange'),
    'bg-gradient-red': gradient('red'),
    'bg-gradient-blue': gradient('blue'),
    'bg-gradient-placeholder': gradient('placeholder'),
    'flex-center': 'flex items-center',
    'flex-center-center': 'flex items-center justify-center',
    'flex-center-btw': 'flex items-center justify-between',
    'flex-center-end': 'flex items-center justify-end',
    'flex-center-around': 'flex items-center justify-around',
    'flex-y': 'flex flex-col',
    'white-card': 'p-12 bg-white rounded-xl',
  },
})
