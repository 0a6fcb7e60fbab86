import dayjs from 'dayjs'

const LETTERS = ['日', '一', '二', '三', '四', '五', '六']
/** The place of today among the seven days of the strip. */
export const TODAY = 3

const write = (day: dayjs.Dayjs) => day.format('YYYY-MM-DD')

/** The seven days around today. `date` is written as the services do, and `letter` stands for the weekday. */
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
