const green = {
  green10: '#005A46',
  green5: 'rgba(0,90,70,0.50)',
  green2: 'rgba(0,90,70,0.2)',
  green1: 'rgba(0,90,70,0.1)',
} as const

const orange = {
  orange10: 'rgba(255, 106, 19, 1)',
  orange5: 'rgba(255, 106, 19, 0.5)',
  orange2: 'rgba(255, 106, 19, 0.20)',
  orange1: 'rgba(255, 106, 19, 0.10)',
} as const

const red = {
  red10: 'rgba(216, 12, 24, 1)',
  red5: 'rgba(216, 12, 24, 0.50)',
  red2: 'rgba(216, 12, 24, 0.20)',
  red1: 'rgba(216, 12, 24, 0.10)',
} as const

const blue = {
  blue10: 'rgba(55, 143, 255, 1)',
  blue5: 'rgba(55, 143, 255, 0.50)',
  blue2: 'rgba(55, 143, 255, 0.20)',
  blue1: 'rgba(55, 143, 255, 0.10)',
} as const

/** The design's colours; the number tells the opacity in tenths. */
export const themeColors = {
  green,
  orange,
  red,
  blue,
  linearGradient: {
    green: 'linear-gradient(to bottom right, #00A078, #005A46)',
    orange: 'linear-gradient(to bottom right, #ff6a13, #ff4013)',
    red: 'linear-gradient(to bottom right, #FF5A44, #D80C18)',
    blue: 'linear-gradient(to bottom right, #6CAAF8, #378FFF)',
    placeholder: 'linear-gradient(to bottom right, #E4F4F1 0%, #C3E2DB 50%, #82BFB0 100%)',
  },
  neutral: {
    text: '#1B1B1B',
    textSecondary: '#666666',
    textTertiary: '#999999',
    textQuaternary: '#BBBBBB',
    border: '#EEEEEE',
    bgLayout: '#F8F8F8',
    bgContainer: '#FFFFFF',
  },
  brand: { brand10: green.green10, brand5: green.green5, brand2: green.green2, brand1: green.green1 },
  danger: { danger10: red.red10, danger5: red.red5, danger2: red.red2, danger1: red.red1 },
  price: { price10: orange.orange10, price5: orange.orange5, price2: orange.orange2, price1: orange.orange1 },
} as const
