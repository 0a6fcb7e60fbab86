import { defineStore } from 'pinia'

export enum TipType {
  SHOPPING_BAG = 0,
  POSITION_AUTHORIZATION = 1,
  NEW_MEMBER = 2,
  BIRTHDAYGIFT_POP = 3,
  SCORE_LOCK = 4,
  BALANCE_MERGE_TIP = 5,
  CREDIT_SHOP_POP = 6,
}

/** Tips that the user asked not to see again. */
export const useTipStore = defineStore('tip', {
  persist: true,
  state: () => ({ dontShowTips: [] as TipType[] }),
  actions: {
    canShow(tip: TipType) {
      return !this.dontShowTips.includes(tip)
    },
    dontShow(tip: TipType) {
      if (this.canShow(tip))
        this.dontShowTips.push(tip)
    },
    removeDontShow(tip: TipType) {
      this.dontShowTips = this.dontShowTips.filter(entry => entry !== tip)
    },
  },
})
