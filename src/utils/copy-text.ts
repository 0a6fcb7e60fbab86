/** The phone's own toast says less than ours. */
export async function copyText(text: string, failure?: string) {
  try {
    await uni.setClipboardData({ data: text, showToast: false })
    uni.showToast({ title: '复制成功', icon: 'none' })
  }
  catch (error) {
    console.error(error)
    if (failure)
      uni.showToast({ title: failure, icon: 'none' })
  }
}
