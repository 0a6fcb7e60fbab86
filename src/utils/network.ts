/** False only when the phone says that it has no network; when it cannot tell, a call may still get through. */
export async function isNetworkAvailable() {
  try {
    const { networkType } = await uni.getNetworkType()
    return networkType !== 'none'
  }
  catch (error) {
    console.error(error)
    return true
  }
}
