import { saveToAlbum } from '@/platform/album'
import { isApp } from '@/platform/build'
import { hostWords } from '@/platform/host-error'
import { usePermissionStore } from './modules/permission'

/**
 * Puts a picture into the phone's album. Tells whether it is there, or why not: 'refused' when only the settings can
 * change it, 'declined' when the customer has said no just now.
 */
export async function keepPicture(picture: string): Promise<'kept' | 'refused' | 'declined' | 'failed'> {
  const permission = usePermissionStore()
  try {
    await saveToAlbum(picture)
    return 'kept'
  }
  catch (error) {
    console.error(error)
    // WeChat asks once, and tells only with the failure.
    if (permission.wasRefused('album') || (!isApp && /auth/.test(hostWords(error))))
      return 'refused'
    return permission.checkAlbumPermission() ? 'failed' : 'declined'
  }
}
