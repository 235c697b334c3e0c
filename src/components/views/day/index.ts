export { DayLoadNotice } from './day-load-notice';
export { useDayScrollPosition } from './use-day-scroll-position';
