export interface TimeParts {
  day: number
  hour: number
  minute: number
  second: number
}

export function splitSeconds(seconds: number): TimeParts {
  return {
    day: Math.floor(seconds / 86_400),
    hour: Math.floor(seconds % 86_400 / 3600),
    minute: Math.floor(seconds % 3600 / 60),
    second: Math.floor(seconds % 60),
  }
}

export const twoDigits = (value: number) => String(value).padStart(2, '0')

/** "09:05", for times under an hour. */
export function formatMinutes(seconds: number) {
  const { minute, second } = splitSeconds(seconds)
  return `${twoDigits(minute)}:${twoDigits(second)}`
}

/** "02:03:04", or "1天02:03:04" if at least a day is left. */
export function formatTimeLeft(seconds: number) {
  const { day, hour, minute, second } = splitSeconds(seconds)
  return `${day ? `${day}天` : ''}${[hour, minute, second].map(twoDigits).join(':')}`
}
