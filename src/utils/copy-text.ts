/** Copies a text and returns whether that worked. Shows our own toast, because the phone's says less. */
export async function copyText(text: string, failure?: string) {
  try {
    await uni.setClipboardData({ data: text, showToast: false })
    uni.showToast({ title: '复制成功', icon: 'none' })
    return true
  }
  catch (error) {
    console.error(error)
    if (failure)
      uni.showToast({ title: failure, icon: 'none' })
    return false
  }
}
