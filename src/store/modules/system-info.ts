import { defineStore } from 'pinia'
import { computed, shallowRef } from 'vue'

/** The facts of the device, as they were when last read. */
export const useSystemInfoStore = defineStore('systemInfo', () => {
  const systemInfo = shallowRef(uni.getSystemInfoSync())

  const field = <Name extends keyof UniApp.GetSystemInfoResult>(name: Name) => computed(() => systemInfo.value[name])
  const safeAreaField = (name: keyof UniApp.SafeArea) => computed(() => systemInfo.value.safeArea?.[name] ?? 0)
  const insetField = (name: keyof UniApp.SafeAreaInsets) => computed(() => systemInfo.value.safeAreaInsets?.[name] ?? 0)

  function refreshSystemInfo() {
    systemInfo.value = uni.getSystemInfoSync()
  }

  const getMajorVersion = () => systemInfo.value.osVersion.split('.')[0]

  return {
    systemInfo,
    appVersion: field('appVersion'),
    appVersionCode: field('appVersionCode'),
    appWgtVersion: field('appWgtVersion'),
    deviceBrand: field('deviceBrand'),
    osName: field('osName'),
    osVersion: field('osVersion'),
    safeArea: field('safeArea'),
    safeAreaLeft: safeAreaField('left'),
    safeAreaRight: safeAreaField('right'),
    safeAreaTop: safeAreaField('top'),
    safeAreaBottom: safeAreaField('bottom'),
    safeAreaWidth: safeAreaField('width'),
    safeAreaHeight: safeAreaField('height'),
    safeAreaInsets: field('safeAreaInsets'),
    safeAreaInsetsLeft: insetField('left'),
    safeAreaInsetsRight: insetField('right'),
    safeAreaInsetsTop: insetField('top'),
    safeAreaInsetsBottom: insetField('bottom'),
    screenHeight: field('screenHeight'),
    screenWidth: field('screenWidth'),
    statusBarHeight: field('statusBarHeight'),
    windowBottom: field('windowBottom'),
    windowHeight: field('windowHeight'),
    windowTop: field('windowTop'),
    windowWidth: field('windowWidth'),
    isIOS: computed(() => systemInfo.value.osName === 'ios'),
    isAndroid: computed(() => systemInfo.value.osName === 'android'),
    majorVersion: computed(() => Number.parseInt(getMajorVersion())),
    refreshSystemInfo,
    getMajorVersion,
  }
})
