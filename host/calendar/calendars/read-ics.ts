import { randomUUID } from 'node:crypto';
import ICAL from 'ical.js';
import type { EventInput, RecurrenceInput } from '@/offline/backend';
import type { ImportedEvent } from './store-events';

function toIsoText(time: ICAL.Time): string {
  const { year, month, day, hour, minute, second, isDate, zone } = time;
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

/** The events of a calendar file; fails when it is none. */
export function readIcs(text: string): ImportedEvent[] {
  const calendar = new ICAL.Component(ICAL.parse(text));
  if (calendar.name !== 'vcalendar') throw new Error(`Not a calendar but ${calendar.name}`);

  const events = new Map<string, ImportedEvent>();
  const exceptions: { recurrenceID: string; input: EventInput }[] = [];
  for (const component of calendar.getAllSubcomponents('vevent')) {
    if (!component.hasProperty('dtstart')) continue;
    const input = toInput(component);
    const recurrenceID = component.getFirstPropertyValue('recurrence-id');
    if (recurrenceID instanceof ICAL.Time) {
      exceptions.push({ recurrenceID: toIsoText(recurrenceID), input });
      continue;
    }
    const exdates = component
      .getAllProperties('exdate')
      .flatMap((property) => property.getValues())
      .flatMap((time) => (time instanceof ICAL.Time ? toIsoText(time) : []));
    events.set(input.uid, { input, exdates, exceptions: [] });
  }
  for (const exception of exceptions) events.get(exception.input.uid)?.exceptions.push(exception);
  return [...events.values()];
}
