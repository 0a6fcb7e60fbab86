import type { DevicePosition } from '../../../src/platform/location'
import type { Done, Part, Phone } from '../phone'
import { getSimulatedPosition } from '../../../src/platform/location'

export function location({ answers }: Phone): Part {
  const answerOf = ({ latitude, longitude }: DevicePosition, coordsType: string) =>
    ({ coordsType, coords: { latitude, longitude, speed: 0, accuracy: 10 } })

  return {
    plus: {
      geolocation: {
        getCurrentPosition: (done: Done, fail: Done, { coordsType }: { coordsType: string }) =>
          void getSimulatedPosition(answers.get('location')).then(
            place => done(answerOf(place, coordsType)),
            () => fail({ code: 1, message: 'auth deny' }),
          ),
      },
    },
  }
}
