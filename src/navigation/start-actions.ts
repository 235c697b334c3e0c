import { addHours, isValid, startOfHour } from 'date-fns';
import { EventFormFocusField, EventFormSection, OnboardingSource } from '@/config';
import { CALENDAR_TASKS_ENABLED, SPEC_PROJECT } from '@/config/constants';
import { getThisHourOn, toUserTimezone } from '@/config/user-time';
import {
  type CalendarDate,
  isYearWithin,
  MS_IN_DAY,
  parseDay,
  parseFullDay,
  stepDays,
  toCalendarDate,
  toFullDay,
} from '@/foundation/dates';
import { isArray, isString } from '@/foundation/guards';
import { coreLoggerDispatchSelfError } from '@/foundation/page';
import { safeJsonParse, uniqueArray } from '@/foundation/plain-data';
import { isValidEmail } from '@/foundation/text';
import {
  isRecurrenceParam,
  isReminderParams,
  type RecurrenceParam,
  type ReminderParam,
} from './event-params';
import { pickEnumValue } from './pick-enum-value';
import type { RawUrlParams } from './url-params';

/** Values of the address parameter "action", by which a host opens the calendar for something. */
export const OpenActionName = {
  openEvent: 'openEvent',
  createEvent: 'createEvent',
  openCalendar: 'openCalendar',
  openImportCalendarLinkForm: 'openImportCalendarLinkForm',
  openVacationCalculation: 'openVacationCalculation',
} as const;
export type OpenActionName = (typeof OpenActionName)[keyof typeof OpenActionName];

export const OpenActionSource = { silvano: 'silvano' } as const;
export type OpenActionSource = (typeof OpenActionSource)[keyof typeof OpenActionSource];

export interface OpenEventParams {
  [name: string]: unknown;
  uid: string;
  calendar: string;
  recurrenceId?: string;
  openSource?: OpenActionSource;
}

export interface CreateEventParams {
  [name: string]: unknown;
  /** Of a full-day event the UTC midnight of its first day; `to` is that of the day after the last. */
  from: Date;
  to: Date;
  fullDay: boolean;
  emails?: readonly string[];
  attendeesCount?: number;
  createSource?: OnboardingSource;
  focus?: EventFormFocusField;
  recurrence?: RecurrenceParam;
  reminders?: readonly ReminderParam[];
  metric?: unknown;
  hiddenFields?: readonly EventFormSection[];
  specProject?: string;
  /** Something could not be read and its default stands in. */
  queryParseError: boolean;
}

const isFilledText = (value: unknown): value is string => isString(value) && value !== '';

export function parseOpenEventActionParams(params: RawUrlParams): OpenEventParams {
  const { uid, calendar, recurrenceId, openSource } = params;
  if (!isFilledText(uid) || !isFilledText(calendar)) throw new Error('Incorrect open event action params');
  // Other apps write a missing value as its name.
  const hasRecurrence = isFilledText(recurrenceId) && recurrenceId !== 'null' && recurrenceId !== 'undefined';
  return {
    ...params,
    uid,
    calendar,
    recurrenceId: hasRecurrence ? recurrenceId : undefined,
    openSource: pickEnumValue(OpenActionSource, openSource),
  };
}

/** Nothing for a missing text, an invalid date for one that is unreadable or at the end of all time. */
function parseDateParam(value: unknown): Date | undefined {
  if (!isFilledText(value)) return undefined;
  const date = new Date(value);
  return isYearWithin(date.getFullYear()) ? date : new Date(Number.NaN);
}

function parseInterval(params: RawUrlParams, fullDay: boolean, now: Date) {
  // A day without an hour leaves that to the user's clock.
  const day = fullDay ? undefined : parseDay(params.from);
  const wantedFrom = day ? undefined : parseDateParam(params.from);
  const isFromBroken = wantedFrom !== undefined && !isValid(wantedFrom);
  const nextHour = addHours(startOfHour(day ? getThisHourOn(day) : now), 1);
  const from = wantedFrom && !isFromBroken ? wantedFrom : nextHour;

  const wantedTo = parseDateParam(params.to);
  // An invalid date fails the comparison too.
  const isToBroken = wantedTo !== undefined && !(wantedTo >= from);
  const to = wantedTo && !isToBroken ? wantedTo : undefined;

  const isBroken = isFromBroken || isToBroken;
  if (!fullDay) return { from, to: to ?? addHours(from, 1), isBroken };
  const firstDay = from === nextHour ? toCalendarDate(from) : readNamedDay(from);
  const dayAfter = to ? readNamedDay(to) : firstDay;
  return {
    from: toFullDay(firstDay),
    to: toFullDay(dayAfter > firstDay ? dayAfter : stepDays(firstDay, 1)),
    isBroken,
  };
}

/** Links name a full day by its UTC midnight or, as some other apps do, by a moment of it. */
export function readNamedDay(date: Date): CalendarDate {
  return date.getTime() % MS_IN_DAY === 0 ? parseFullDay(date) : toCalendarDate(date);
}

function parseEmails({ emails, calendarType }: RawUrlParams): readonly string[] | undefined {
  if (!isFilledText(emails) || (CALENDAR_TASKS_ENABLED && calendarType)) return undefined;
  return uniqueArray(emails.split(',').map((email) => email.trim())).filter(isValidEmail);
}

/** The value, nothing for a missing text, null for one that is not what it should be. */
function parseJsonParam<T>(text: unknown, isExpected: (value: unknown) => value is T): T | undefined | null {
  if (!isFilledText(text)) return undefined;
  const value: unknown = safeJsonParse(text, null);
  return isExpected(value) ? value : null;
}

const sections: readonly unknown[] = Object.values(EventFormSection);

function isSectionList(value: unknown): value is EventFormSection[] {
  return isArray(value) && value.every((section) => sections.includes(section));
}

let isHiddenFieldsFaultReported = false;

function parseHiddenFields(text: unknown): readonly EventFormSection[] | undefined {
  const hiddenFields = parseJsonParam(text, isSectionList);
  if (hiddenFields === null && !isHiddenFieldsFaultReported) {
    isHiddenFieldsFaultReported = true;
    coreLoggerDispatchSelfError('query-prm', new Error('Incorrect hiddenFields param'), text);
  }
  return hiddenFields ?? undefined;
}

/** Reads the prefill of a new event. What cannot be read gets its default; nothing here throws. */
export function parseCreateEventActionParams(
  params: RawUrlParams,
  now = toUserTimezone(),
): CreateEventParams {
  const fullDay = params.fullDay === 'true' || params.fullDay === '1';
  const emails = parseEmails(params);
  const { from, to, isBroken } = parseInterval(params, fullDay, now);
  const recurrence = parseJsonParam(params.recurrence, isRecurrenceParam);
  const reminders = parseJsonParam(params.reminders, isReminderParams);
  return {
    ...params,
    fullDay,
    emails,
    attendeesCount: Number.parseInt(String(params.attendeesCount), 10) || emails?.length || undefined,
    createSource: pickEnumValue(OnboardingSource, params.createSource),
    focus: pickEnumValue(EventFormFocusField, params.focus),
    from,
    to,
    recurrence: recurrence ?? undefined,
    reminders: reminders ?? undefined,
    metric: parseMetric(params.metric),
    hiddenFields: parseHiddenFields(params.hiddenFields),
    specProject: SPEC_PROJECT && isFilledText(params.specProject) ? params.specProject : undefined,
    queryParseError: isBroken || recurrence === null || reminders === null,
  };
}

const MAX_METRIC_BRACKETS = 200;

/** Thousands of brackets inside each other can be read, but overflow the stack when they are written again. */
function parseMetric(text: unknown): unknown {
  if (!isFilledText(text) || text.split(/[[{]/).length > MAX_METRIC_BRACKETS) return undefined;
  return safeJsonParse(text, undefined);
}
