/** `positionStatus` of the home data's request: how the app knows where the customer is. */
export enum PositionStatus {
  NOT_LOCATION = 0,
  LOCATION = 1,
  ADDRESS = 2,
}

/** State of a coupon of the new-user offer. */
export enum CouponReceiveStatus {
  PENDING_RECEIVE = 1,
  RECEIVED = 2,
  USED = 3,
  OUT_DATE = 4,
}

/** `topic_card_type` of a card in a topic feed. */
export enum TopicCardType {
  GOODS = 1,
  TOPIC = 2,
  RANK = 3,
  OFTEN_BUY = 4,
}

/** `module_key` of a module of the home data. */
export enum IndexModuleKey {
  ROLL = 'roll',
  CATEGORY = 'category',
  SCENE_GUIDE = 'scene_guide',
  TOPIC = 'topic',
  WAISTAD = 'waistad',
  PROMOTION = 'promotion',
  TRY_ACTIVITY = 'try_activity',
  BOOK = 'book',
  COOK_BOOK_PLAN = 'cook_book_plan',
}
