import { randomUUID } from 'node:crypto';
import ICAL from 'ical.js';
import type { EventInput, RecurrenceInput } from '@/offline/backend';
import type { ImportedEvent } from './store-events';

/** Later dates have five digits for their year, and longer events no calendar. */
const LAST_YEAR = 9999;
const LONGEST_EVENT_SECONDS = 100 * 366 * 24 * 60 * 60;
/** Each is looked at with every view of the series. */
const MAX_EXDATES = 10_000;

function toIsoText(time: ICAL.Time): string {
  const { year, month, day, hour, minute, second, isDate, zone } = time;
  if (!(year > 0 && year <= LAST_YEAR)) throw new Error(`No date of a calendar: ${time}`);
  // Times of no zone at all are read as those of Greenwich, not of the machine that the server runs on.
  const isFloating = isDate || zone === ICAL.Timezone.localTimezone;
  const wallClock = Date.UTC(year, month - 1, day, isDate ? 0 : hour, minute, second);
  return (isFloating ? new Date(wallClock) : time.toJSDate()).toISOString();
}

function toRecurrence(rule: ICAL.Recur): RecurrenceInput {
  const { parts } = rule;
  const weekdays = (parts.BYDAY ?? []).map((text) => {
    const [, offset, day = ''] = /^([+-]?\d+)?(\w\w)$/.exec(String(text)) ?? [];
    return { day, offset: Number(offset ?? 0) };
  });
  return {
    freq: rule.freq,
    interval: rule.interval,
    count: rule.count,
    until: rule.until ? toIsoText(rule.until) : null,
    weekdays: weekdays.length > 0 ? weekdays : null,
    monthdays: parts.BYMONTHDAY?.map(Number) ?? null,
    months: parts.BYMONTH?.map(Number) ?? null,
  };
}

function toInput(component: ICAL.Component): EventInput {
  const duration = component.getFirstPropertyValue('duration');
  // The library counts a duration off month by month.
  if (duration instanceof ICAL.Duration && duration.toSeconds() > LONGEST_EVENT_SECONDS) {
    throw new Error(`No duration of an event: ${duration}`);
  }
  const { uid, summary, description, location, startDate, endDate } = new ICAL.Event(component);
  const rule = component.getFirstPropertyValue('rrule');
  const end = endDate.compare(startDate) < 0 ? startDate : endDate;
  return {
    // Programs that know no better leave it out.
    uid: uid || randomUUID(),
    title: summary ?? '',
    description: description ?? '',
    location: location ? { description: location } : null,
    from: toIsoText(startDate),
    to: toIsoText(end),
    fullDay: startDate.isDate,
    recurrence: rule instanceof ICAL.Recur ? toRecurrence(rule) : null,
  };
}

function toExdates(component: ICAL.Component): string[] {
  const exdates = component.getAllProperties('exdate').flatMap((property) => property.getValues());
  if (exdates.length > MAX_EXDATES) throw new Error(`${exdates.length} times taken out of a series`);
  return exdates.flatMap((time) => (time instanceof ICAL.Time ? toIsoText(time) : []));
}

/** The texts of the file's components of that name. One that does not end is cut off where the next begins. */
function splitComponents(text: string, name: string): string[] {
  const [, ...parts] = text.split(new RegExp(`^(?=BEGIN:${name}\\s*$)`, 'im'));
  const end = new RegExp(`^END:${name}\\s*$`, 'im');
  return parts.map((part) => `${part.slice(0, end.exec(part)?.index)}END:${name}`);
}

/** Clocks change once a year. By any other rule the library would count until the memory is full. */
function isYearly(zone: ICAL.Component): boolean {
  return zone.getAllSubcomponents().every((change) => {
    const rule = change.getFirstPropertyValue('rrule');
    return !rule || (rule instanceof ICAL.Recur && rule.freq === 'YEARLY');
  });
}

export interface IcsContent {
  events: ImportedEvent[];
  /** How many could not be understood. */
  skippedCount: number;
}

/** The events of a calendar file; fails when it is none. */
export function readIcs(text: string): IcsContent {
  if (!/^\s*BEGIN:VCALENDAR\s/i.test(text)) throw new Error('Not a calendar');
  const calendar = new ICAL.Component('vcalendar');
  for (const zoneText of splitComponents(text, 'VTIMEZONE')) {
    try {
      const zone = new ICAL.Component(ICAL.parse(zoneText));
      if (isYearly(zone)) calendar.addSubcomponent(zone);
    } catch {
      // Times of a zone that nobody knows are read as those of Greenwich.
    }
  }

  const events = new Map<string, ImportedEvent>();
  const exceptions: { recurrenceID: string; input: EventInput }[] = [];
  let skippedCount = 0;
  for (const eventText of splitComponents(text, 'VEVENT')) {
    try {
      const component = new ICAL.Component(ICAL.parse(eventText), calendar);
      const input = toInput(component);
      const recurrenceID = component.getFirstPropertyValue('recurrence-id');
      if (recurrenceID instanceof ICAL.Time)
        exceptions.push({ recurrenceID: toIsoText(recurrenceID), input });
      else events.set(input.uid, { input, exdates: toExdates(component), exceptions: [] });
    } catch {
      skippedCount += 1;
    }
  }
  for (const exception of exceptions) events.get(exception.input.uid)?.exceptions.push(exception);
  return { events: [...events.values()], skippedCount };
}
