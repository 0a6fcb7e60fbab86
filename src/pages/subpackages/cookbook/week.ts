import dayjs from 'dayjs'

const LETTERS = ['日', '一', '二', '三', '四', '五', '六']
/** Of today in the strip of seven days around it. */
export const TODAY = 3

const write = (day: dayjs.Dayjs) => day.format('YYYY-MM-DD')

/** The days around today, as the services write them and by the letter of their weekday. */
export function getWeek(now = dayjs()) {
  return LETTERS.map((_, place) => {
    const day = now.add(place - TODAY, 'day')
    return { date: write(day), letter: LETTERS[day.day()] }
  })
}

/** The place of a date's weekday in the strip. */
export function findPlace(week: ReturnType<typeof getWeek>, date: string) {
  const letter = LETTERS[dayjs(date).day()]
  return week.findIndex(day => day.letter === letter)
}
