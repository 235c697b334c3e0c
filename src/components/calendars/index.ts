export { CurrentCategory } from './catalog/current-category';
export { selectCurrentCategory } from './catalog/public-calendars-state';
export { PublicCalendarsWrapper } from './catalog/public-calendars-wrapper';
export { useCatalogPathParam } from './catalog/use-catalog-path';
export { useCalendarSharingLink } from './sharing-link/use-calendar-sharing-link';
