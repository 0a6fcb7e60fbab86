/** False only if the phone says that it has no network. If it can't tell, a request may still get through. */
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
