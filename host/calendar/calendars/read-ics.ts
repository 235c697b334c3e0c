import { randomUUID } from 'node:crypto';
import ICAL from 'ical.js';
import { isValidTimezone } from '@/foundation/dates';
import { type EventInput, fromWallClock, type RecurrenceInput } from '@/offline/backend';
import type { ImportedEvent } from './store-events';

/** Later dates have five digits for their year, and longer events no calendar. */
const LAST_YEAR = 9999;
const LONGEST_EVENT_SECONDS = 100 * 366 * 24 * 60 * 60;
/** Each is looked at with every view of the series. */
const MAX_EXDATES = 10_000;

/** The timezone is that of a time whose own the file does not describe. */
function toIsoText(time: ICAL.Time, timezone: string): string {
  const { year, month, day, hour, minute, second, isDate, zone } = time;
  if (!(year > 0 && year <= LAST_YEAR)) throw new Error(`No date of a calendar: ${time}`);
  if (isDate) return new Date(Date.UTC(year, month - 1, day)).toISOString();
  if (zone !== ICAL.Timezone.localTimezone) return time.toJSDate().toISOString();
  const wallClock = Date.UTC(year, month - 1, day, hour, minute, second);
  return new Date(fromWallClock(wallClock, timezone)).toISOString();
}

/** Many programs name a zone that everybody knows and do not describe it. */
function getTimezone(property: ICAL.Property | null, readerTimezone: string): string {
  const named = property?.getFirstParameter('tzid');
  return named && isValidTimezone(named) ? named : readerTimezone;
}

/** A day that ends a series of times is the last one that has such a time. */
function toUntil(until: ICAL.Time, start: ICAL.Time): ICAL.Time {
  if (!until.isDate || start.isDate) return until;
  const { year, month, day } = until;
  return new ICAL.Time({ year, month, day, hour: 23, minute: 59 }, start.zone);
}

function toRecurrence(rule: ICAL.Recur, start: ICAL.Time, timezone: string): RecurrenceInput {
  const { parts } = rule;
  const [position, ...otherPositions] = parts.BYSETPOS ?? [];
  // "The last working day" would turn into each working day.
  if (position && (otherPositions.length > 0 || parts.BYDAY?.length !== 1))
    throw new Error(`No rule: ${rule}`);
  const weekdays = (parts.BYDAY ?? []).map((text) => {
    const [, offset, day = ''] = /^([+-]?\d+)?(\w\w)$/.exec(String(text)) ?? [];
    return { day, offset: Number(offset ?? position ?? 0) };
  });
  return {
    freq: rule.freq,
    interval: rule.interval,
    count: rule.count,
    until: rule.until ? toIsoText(toUntil(rule.until, start), timezone) : null,
    weekdays: weekdays.length > 0 ? weekdays : null,
    monthdays: parts.BYMONTHDAY?.map(Number) ?? null,
    months: parts.BYMONTH?.map(Number) ?? null,
  };
}

/** A file may call any value a number or a date. */
const readText = (component: ICAL.Component, name: string) =>
  String(component.getFirstPropertyValue(name) ?? '');

function toInput(component: ICAL.Component, readerTimezone: string): EventInput {
  const duration = component.getFirstPropertyValue('duration');
  // The library counts a duration off month by month.
  if (duration instanceof ICAL.Duration && duration.toSeconds() > LONGEST_EVENT_SECONDS) {
    throw new Error(`No duration of an event: ${duration}`);
  }
  const { startDate, endDate } = new ICAL.Event(component);
  const timezone = getTimezone(component.getFirstProperty('dtstart'), readerTimezone);
  const location = readText(component, 'location');
  const rule = component.getFirstPropertyValue('rrule');
  const end = endDate.compare(startDate) < 0 ? startDate : endDate;
  return {
    // Programs that know no better leave it out.
    uid: readText(component, 'uid') || randomUUID(),
    title: readText(component, 'summary'),
    description: readText(component, 'description'),
    location: location ? { description: location } : null,
    from: toIsoText(startDate, timezone),
    to: toIsoText(end, getTimezone(component.getFirstProperty('dtend'), timezone)),
    fullDay: startDate.isDate,
    recurrence: rule instanceof ICAL.Recur ? toRecurrence(rule, startDate, timezone) : null,
  };
}

function readTimes(component: ICAL.Component, name: string, readerTimezone: string): string[] {
  const times = component.getAllProperties(name).flatMap((property) => {
    const timezone = getTimezone(property, readerTimezone);
    return property
      .getValues()
      .flatMap((time) => (time instanceof ICAL.Time ? toIsoText(time, timezone) : []));
  });
  if (times.length > MAX_EXDATES) throw new Error(`${times.length} times taken out of a series`);
  return times;
}

/** The texts of the file's components of that name. One that does not end is cut off where the next begins. */
function splitComponents(text: string, name: string): string[] {
  const [, ...parts] = text.split(new RegExp(`^(?=BEGIN:${name}\\s*$)`, 'im'));
  const end = new RegExp(`^END:${name}\\s*$`, 'im');
  return parts.map((part) => `${part.slice(0, end.exec(part)?.index)}END:${name}`);
}

/** The last Sunday, the Sunday among seven dates, or a date. */
const ONE_DAY = /^(?:[+-]?[1-4]\w\w of 0|\w\w of 7| of [01])$/;

/**
 * Clocks change once a year. By any other rule, and in search of a day that never comes, the library would count for
 * minutes, or until the memory is full.
 */
function isYearly(zone: ICAL.Component): boolean {
  return zone.getAllSubcomponents().every((change) => {
    const rule = change.getFirstPropertyValue('rrule');
    if (!(rule instanceof ICAL.Recur)) return true;
    const { BYMONTH, BYDAY = '', BYMONTHDAY, ...others } = rule.parts;
    const isOneDay =
      ONE_DAY.test(`${BYDAY} of ${new Set(BYMONTHDAY).size}`) && !(BYMONTH && BYMONTH.length > 1);
    return rule.freq === 'YEARLY' && isOneDay && Object.keys(others).length === 0;
  });
}

export interface IcsContent {
  events: ImportedEvent[];
  /** How many could not be understood. */
  skippedCount: number;
}

/** The events of a calendar file, as somebody in that timezone reads it; fails when it is none. */
export function readIcs(text: string, timezone: string): IcsContent {
  if (!/^\s*BEGIN:VCALENDAR\s/i.test(text)) throw new Error('Not a calendar');
  const calendar = new ICAL.Component('vcalendar');
  for (const zoneText of splitComponents(text, 'VTIMEZONE')) {
    try {
      const zone = new ICAL.Component(ICAL.parse(zoneText));
      if (isYearly(zone)) calendar.addSubcomponent(zone);
    } catch {
      // The name of the zone may say enough.
    }
  }

  const events = new Map<string, ImportedEvent>();
  const exceptions: { recurrenceID: string; input: EventInput; isCancelled: boolean }[] = [];
  let skippedCount = 0;
  for (const eventText of splitComponents(text, 'VEVENT')) {
    try {
      const component = new ICAL.Component(ICAL.parse(eventText), calendar);
      const input = toInput(component, timezone);
      const isCancelled = readText(component, 'status') === 'CANCELLED';
      const [recurrenceID] = readTimes(component, 'recurrence-id', timezone);
      if (recurrenceID) exceptions.push({ recurrenceID, input, isCancelled });
      else if (!isCancelled) {
        events.set(input.uid, { input, exdates: readTimes(component, 'exdate', timezone), exceptions: [] });
      }
    } catch {
      skippedCount += 1;
    }
  }
  for (const { isCancelled, ...exception } of exceptions) {
    const { recurrenceID, input } = exception;
    const series = events.get(input.uid);
    if (isCancelled) series?.exdates.push(recurrenceID);
    else if (series) series.exceptions.push(exception);
    // Who was invited to one time of a series has only that one in the file.
    else {
      const uid = `${input.uid}-${recurrenceID}`;
      events.set(uid, { input: { ...input, uid }, exdates: [], exceptions: [] });
    }
  }
  return { events: [...events.values()], skippedCount };
}
