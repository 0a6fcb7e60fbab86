/** `jump_type` of a hot word: what a tap on it does. */
export enum HotWordJump {
  SEARCH = '1',
  PAGE = '2',
  MINI_PROGRAM = '3',
}
