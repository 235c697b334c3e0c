export { useDayScrollPosition } from './use-day-scroll-position';
