import { locationService } from './location-service';
import { templates } from './templates';

const paths = [
  templates.create,
  templates.edit,
  templates.editEventOrganizer,
  templates.createCalendar,
  templates.editCalendar,
  templates.importCalendar,
  templates.importCalendarLink,
  templates.tutorial,
  templates.publicCalendars,
  templates.congratulations,
  templates.settings,
  templates.selectVacationDate,
  templates.calcVacation,
];

/** The user fills in or chooses something there, mostly with a button at the foot, and is not to be disturbed. */
export function isFormPage(): boolean {
  return paths.some((path) => locationService.matchesRouteFabric(locationService.pathname, path));
}
