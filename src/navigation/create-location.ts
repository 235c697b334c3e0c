/*
 * Writes the address that opens the form for a new event with values already filled in. Dates pass
 * through one helper and structured values through another, and both give undefined when there is
 * nothing to write. The rest is handed over nearly as it came, together with the create template,
 * to buildUrl.
 */
import { isValid } from 'date-fns';
import {
  type AgendaView,
  type AppSource,
  ATTENDEES_MAX_FETCH,
  type EventFormFocusField,
  type EventFormSection,
  type MobilePlatform,
  type ThemeAppearance,
} from '@/config';
import { MAX_ATTENDEES_IN_URL } from '@/config/constants';
import { type CalendarDate, type DateValue, ensureDate, parseDay, toFullDay } from '@/foundation/dates';
import { buildUrl } from '@/foundation/links';
import { templates } from './templates';

/** What a new event starts with. Other members are ignored. */
export interface CreatePrefill {
  /**
   * Also decides how `from` and `to` are written: any truthy value turns a bare day into a full
   * moment.
   */
  fullDay?: boolean | string;
  /** A full-day event names its first day here, and the one after its last; another one a day without an hour. */
  from?: DateValue | CalendarDate | null;
  to?: DateValue | CalendarDate | null;
  call?: string;
  title?: string;
  description?: string;
  location?: string;
  focus?: EventFormFocusField;
  createContent?: string;
  createSource?: string;
  eventToCopyCalendarUID?: string;
  eventToCopyRecurrenceUID?: string | null;
  eventToCopyUID?: string;
  emails?: readonly string[];
  /** All attendees, of whom `emails` may hold only some. */
  attendeesCount?: number;
  /**
   * Null and undefined end alike, as undefined; the same holds for `reminders` and `metric`.
   */
  recurrence?: object | null;
  reminders?: readonly object[] | null;
  metric?: unknown;
  hiddenFields?: readonly EventFormSection[];
  color?: string;
  skip_tutorial?: boolean | string;
  theme?: ThemeAppearance | string;
  source?: AppSource | string;
  sourceModule?: AgendaView | string;
  mp?: MobilePlatform | string;
  view?: string;
  timestamp?: string | number;
  email?: string;
  draftUid?: string;
  forDraft?: string | boolean;
  /** Nobody else has it: whoever leaves the form is asked first. */
  isUnsaved?: boolean;
  specProject?: string;
}

/**
 * Tells a bare calendar day from a moment by whether parseDay can read it.
 */
function isDay(value: DateValue | CalendarDate): value is CalendarDate {
  return parseDay(value) !== undefined;
}

/**
 * A bare day of an event that is not full-day stays a day, since turning it into a moment would
 * invent an hour. Everything else becomes an ISO string in UTC.
 */
function writeDate(value: DateValue | CalendarDate | null | undefined, fullDay: unknown): string | undefined {
  if (value && isDay(value) && !fullDay) return String(value);
  // Missing values fall through to undefined. The validity check has to come before `toISOString`,
  // which throws a RangeError on an invalid date.
  const date = value && (isDay(value) ? toFullDay(value) : ensureDate(value));
  return date && isValid(date) ? date.toISOString() : undefined;
}

/**
 * Only null and undefined are left out: `false`, `0` and an empty list are still written, as
 * "false", "0" and "[]".
 */
function writeJson(value: unknown): string | undefined {
  return value === undefined || value === null ? undefined : JSON.stringify(value);
}

/** Long lists of attendees are cut, so that the address stays short; their count tells the form what is missing. */
export function buildCreateLocation(prefill: CreatePrefill = {}): string {
  // The count defaults to the length of the whole list, before it is cut. Were
  // MAX_ATTENDEES_IN_URL 20, thirty emails would give twenty addresses and a count of 30, or
  // ATTENDEES_MAX_FETCH if that is smaller. A count of zero becomes undefined.
  const { emails = [], attendeesCount = emails.length } = prefill;
  return buildUrl(templates.create, {
    fullDay: prefill.fullDay || undefined,
    from: writeDate(prefill.from, prefill.fullDay),
    to: writeDate(prefill.to, prefill.fullDay),
    call: prefill.call,
    title: prefill.title,
    description: prefill.description,
    location: prefill.location,
    focus: prefill.focus,
    createContent: prefill.createContent,
    createSource: prefill.createSource,
    eventToCopyCalendarUID: prefill.eventToCopyCalendarUID,
    eventToCopyRecurrenceUID: prefill.eventToCopyRecurrenceUID,
    eventToCopyUID: prefill.eventToCopyUID,
    emails: emails.slice(0, MAX_ATTENDEES_IN_URL).join(','),
    attendeesCount: Math.min(attendeesCount, ATTENDEES_MAX_FETCH) || undefined,
    recurrence: writeJson(prefill.recurrence),
    reminders: writeJson(prefill.reminders),
    metric: writeJson(prefill.metric),
    hiddenFields: writeJson(prefill.hiddenFields),
    color: prefill.color,
    skip_tutorial: prefill.skip_tutorial || undefined,
    theme: prefill.theme,
    source: prefill.source,
    sourceModule: prefill.sourceModule,
    mp: prefill.mp,
    view: prefill.view,
    timestamp: prefill.timestamp,
    email: prefill.email,
    draftUid: prefill.draftUid || undefined,
    forDraft: prefill.forDraft || undefined,
    isUnsaved: prefill.isUnsaved || undefined,
    specProject: prefill.specProject || undefined,
  });
}
