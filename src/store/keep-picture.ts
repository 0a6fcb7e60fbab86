import { saveToAlbum } from '@/platform/album'
import { isApp } from '@/platform/build'
import { hostWords } from '@/platform/host-error'
import { usePermissionStore } from './modules/permission'

/**
 * Saves a picture to the phone's album. Without the permission, returns 'refused' if the customer can give it only in
 * the settings, and 'declined' if they have just said no. Any other error is 'failed'.
 */
export async function keepPicture(picture: string): Promise<'kept' | 'refused' | 'declined' | 'failed'> {
  const permission = usePermissionStore()
  try {
    await saveToAlbum(picture)
    return 'kept'
  }
  catch (error) {
    console.error(error)
    // WeChat asks the customer only once, and only the error shows that they have refused.
    if (permission.wasRefused('album') || (!isApp && /auth/.test(hostWords(error))))
      return 'refused'
    return permission.checkAlbumPermission() ? 'failed' : 'declined'
  }
}
