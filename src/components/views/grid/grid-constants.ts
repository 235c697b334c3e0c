import { GRID_INDENT, HIDE_DATE_PICKER_IN_TOUCH_VIEWS } from '@/config/constants';
import { WEEK_VIEW_TEST_IDS } from './grid-test-ids';

export const DRAG_PREVIEW_EXPAND_RATIO = 1.1;
export const GRID_HOUR_HEIGHT_PX = 56;
/** The style sheets of the touch views give their rows the same height. */
export const TOUCH_HOUR_HEIGHT_PX = 98;
export const GRID_FREE_COLUMN_WIDTH_PX = GRID_INDENT ? 12 : 4;
export const RESIZE_END_LEFT_OFFSET_PX = 2;

/** @public */
export const WEEK_VIEW_CONSTANTS = {
  DRAG_PREVIEW_EXPAND_RATIO,
  DEFAULT_DND_SNAP_STEP_MINUTES: 15,
  GRID_HOUR_HEIGHT_PX,
  GRID_FREE_COLUMN_WIDTH_PX,
  RESIZE_END_LEFT_OFFSET_PX,
  WEEK_VIEW_TEST_IDS,
} as const;

/** Pixels of the day grid. */
export const GRID_GEOMETRY = {
  /** The room under the last row of the full-day list. */
  GRID_LIST_BOTTOM_OFFSET: 16,
  GRID_HEADER_HEIGHT: HIDE_DATE_PICKER_IN_TOUCH_VIEWS ? 56 : 44,
  FULL_DAY_SCROLL_THROTTLE_MS: 50,
} as const;
