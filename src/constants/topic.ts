/** `css_style` of a topic. */
export enum TopicStyle {
  HORIZONTAL_WITH_CATEGORY = '1',
  VERTICAL_WITH_CATEGORY = '2',
  HELAN_LOVE_SPECIAL = '3',
  WITH_CATEGORY = '4',
}

/** `css_style` of a topic's category: how its goods are laid out. */
export enum CategoryListStyle {
  DEFAULT = '0',
  HORIZONTAL = '411',
  VERTICAL_TWO_COLUMNS = '412',
  VERTICAL_THREE_COLUMNS = '413',
  VERTICAL_TWO_ROWS = '422',
}
