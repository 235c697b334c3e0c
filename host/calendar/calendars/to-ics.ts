/*
 * Builds an iCalendar text from the yearly events of a public calendar, one whole-day event for
 * each.
 */
import ICAL from 'ical.js';
import type { PublicCalendar } from './public-calendars';
import { toYearlyEvents } from './yearly-events';

/** A public calendar as a file, so that there is a link to try the import with. */
export function toIcs(calendar: PublicCalendar): string {
  const file = new ICAL.Component('vcalendar');
  file.updatePropertyWithValue('version', '2.0');
  file.updatePropertyWithValue('prodid', '-//Korvalo//Calendar//RU');
  for (const { uid, title, from, to } of toYearlyEvents(calendar)) {
    const event = new ICAL.Component('vevent');
    event.updatePropertyWithValue('uid', uid);
    event.updatePropertyWithValue('summary', title);
    // Cutting the text to ten characters leaves a date without a time, which makes the event a
    // whole-day one. The end is the day after the last: a single day from 2020-01-01 ends on
    // 2020-01-02.
    event.updatePropertyWithValue('dtstart', ICAL.Time.fromDateString(from.slice(0, 10)));
    event.updatePropertyWithValue('dtend', ICAL.Time.fromDateString(to.slice(0, 10)));
    event.updatePropertyWithValue('rrule', ICAL.Recur.fromString('FREQ=YEARLY'));
    file.addSubcomponent(event);
  }
  return file.toString();
}
