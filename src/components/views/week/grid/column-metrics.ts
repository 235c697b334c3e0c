const MIN_COLUMN_WIDTH_PX = 124;
const WIDE_WINDOW_PX = 1024;
/** Of a wide window: seven days, the last of them cut. */
const WIDE_COLUMN_SHARE = 0.139;
/** The ruler and the gap after it. */
const BEFORE_COLUMNS_PX = 64;

/** The style sheet gets its width from here too, so the strip cannot snap to other columns than it draws. */
export function getColumnMetrics(windowWidth: number): { columnWidth: number; containerWidth: number } {
  return {
    columnWidth: windowWidth >= WIDE_WINDOW_PX ? windowWidth * WIDE_COLUMN_SHARE : MIN_COLUMN_WIDTH_PX,
    containerWidth: windowWidth - BEFORE_COLUMNS_PX,
  };
}
