export type { StyleWithVariables } from './cards/card-style';
export { FullDayEventsCounter } from './cards/full-day-events-counter';
export { GridEvent } from './cards/grid-event';
export {
  type GridEventClickHandler,
  GridEventContainerSize,
  type GridEventProps,
} from './cards/grid-event-props';
export { OneLineTitleEvent } from './cards/one-line-title-event';
export { GridDayColumn } from './column/grid-day-column';
export type { SlotRect } from './column/slot-rect';
export { AllDaysTitle } from './day-grid/all-days-title';
export { DaySheet } from './day-grid/day-sheet';
export { GridDay, type GridDayProps } from './day-grid/grid-day';
export { ONBOARDING_EVENT_URI } from './day-grid/onboarding-event';
export { getDayFractionOfDate, gridGeometryService } from './geometry/grid-geometry-service';
export {
  GRID_FREE_COLUMN_WIDTH_PX,
  GRID_GEOMETRY,
  ONE_LINE_TITLE_EVENT_HEIGHT,
  TOUCH_HOUR_HEIGHT_PX,
  WEEK_VIEW_CONSTANTS,
} from './grid-constants';
export { type GridEventData, getLocalInterval, hasEventEnded } from './grid-event-data';
export { DAY_VIEW_TEST_IDS, getTitleTestId, WEEK_VIEW_TEST_IDS } from './grid-test-ids';
export { GridLoadNotice } from './load-notice/grid-load-notice';
export { compareEventsByIdentity, compareEventsByTime, useSortedGridEvents } from './packing/event-order';
export { createGridCell, type GridCell } from './packing/grid-cell';
export { measurePlainRect, type PlainRect } from './plain-rect';
export { GridDayTime } from './ruler/grid-day-time';
export { GridEventDate } from './ruler/grid-event-date';
export { useOpenGridEvent } from './use-open-grid-event';
export { zIndexVariables } from './z-index-variables';
