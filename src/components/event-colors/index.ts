export { calendarColorTokens } from './calendar-color-tokens';
export {
  getEventBackground,
  getEventShadowColor,
  getEventStatusTextColor,
  getEventTextColor,
  PASSED_EVENT_ALPHA,
} from './card-colors';
export { getColorAlpha, isHexColor } from './color-arithmetic';
export {
  COLOR_MARK_ACTIVE_OPACITY,
  COLOR_MARK_DIMMED_OPACITY,
  COLOR_MARK_LEFT,
  COLOR_MARK_MARGIN_LEFT,
  COLOR_MARK_OPACITY,
  getColorMarkOpacity,
} from './color-mark';
export { getEventColorDataAttributes, getEventCurrentColorDataAttributes } from './color-test-attributes';
export { type EventCellStyle, getEventCellStyle, useEventCellStyle } from './event-cell-style';
export { getEventColorClassName } from './event-color-classes';
export { EventColorSelectOverlay } from './palette/event-color-select-overlay';
export { BLACK, getContrast, lighten, parseColor, type Rgba, toHex, WHITE } from './rgba';
export { toNumericColor } from './to-numeric-color';
