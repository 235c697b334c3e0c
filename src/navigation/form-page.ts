import { locationService } from './location-service';
import { templates } from './templates';

const { create, edit, createCalendar, editCalendar, importCalendar, importCalendarLink } = templates;
const paths = [create, edit, createCalendar, editCalendar, importCalendar, importCalendarLink];

/** The user fills in something there, and is not to be disturbed. */
export function isFormPage(): boolean {
  return paths.some((path) => locationService.matchesRouteFabric(locationService.pathname, path));
}
