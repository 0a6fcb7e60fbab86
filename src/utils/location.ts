import { useLocationStore } from '@/store/modules/location'

/** Looks where the phone is without asking the user for anything. */
export async function updateLocationSilently() {
  try {
    await useLocationStore().updateLocation({ silent: true })
  }
  catch (error) {
    console.error(error)
  }
}
