import type { Operation } from '@apollo/client/core';
import { print } from '@apollo/client/utilities';
import type { EventURI } from '@/client/graphql/documents';
import { isSeriesAnswer } from '@/client/models';
import { RecurrenceRange } from '@/config';
import { getMember, getMemberText, isObject, isString } from '@/foundation/guards';
import { CALENDAR_OPERATIONS } from '@/offline/backend/operations';

/** The events and calendars that a change, or a question, names by their uids. */
export interface ChangeSubject {
  events: readonly string[];
  calendars: readonly string[];
  /** What it changes of the calendars themselves; nothing when it is about events. */
  calendarPart: 'none' | 'settings' | 'existence';
}

interface NamedRequest {
  name: string;
  variables: object;
  /** The document's text: changes of a calendar's members have their values in it. */
  text?: string;
}

const EVENT_MEMBERS = ['uid', 'newUID', 'eventUID', 'event'];
/** By which the variables of a change name calendars. */
const CALENDAR_MEMBERS = ['calendar', 'calendarUID', 'oldCalendar', 'newCalendar'];
const UID_IN_TEXT = /\buid: "([^"]+)"/g;

function collect(value: unknown, names: readonly string[]): string[] {
  if (!isObject(value)) return [];
  return Object.entries(value).flatMap(([name, member]) => {
    if (!isString(member)) return collect(member, names);
    return names.includes(name) ? member : [];
  });
}

export function getSubject({ name, variables, text = '' }: NamedRequest): ChangeSubject {
  const calendarPart = CALENDAR_OPERATIONS[name] ?? 'none';
  const uids = collect(variables, EVENT_MEMBERS);
  if (calendarPart === 'none')
    return { events: uids, calendars: collect(variables, CALENDAR_MEMBERS), calendarPart };
  const inText = [...text.matchAll(UID_IN_TEXT)].flatMap(([, uid]) => uid ?? []);
  return { events: [], calendars: [...uids, ...inText], calendarPart };
}

export type NamedOperation = Pick<Operation, 'operationName' | 'query' | 'variables'>;

export function getOperationSubject({ operationName, query, variables }: NamedOperation): ChangeSubject {
  return getSubject({ name: operationName, variables, text: print(query) });
}

/** The event that a change is about, as it was called before. */
export function getEventUri({ oldUri, uri, event, input }: Record<string, unknown>): EventURI {
  const named = oldUri ?? uri ?? event ?? input;
  return {
    uid: getMemberText(named, 'uid') || getMemberText(named, 'event'),
    calendar: getMemberText(named, 'calendar'),
    recurrenceID: getMemberText(named, 'recurrenceID') || null,
  };
}

/** It names its event where others say what becomes of it. */
export const isDeletion = ({ event }: Record<string, unknown>) => Boolean(getMemberText(event, 'uid'));

const isRange = (value: unknown): value is RecurrenceRange =>
  Object.values<unknown>(RecurrenceRange).includes(value);

/** Which times of a series a change means. */
export function getRange(variables: Record<string, unknown>): RecurrenceRange {
  if (isSeriesAnswer(variables)) return RecurrenceRange.ALL;
  const { newUID, recurrenceRange, event, input } = variables;
  // What is split from its series is changed as a whole.
  if (newUID) return RecurrenceRange.FOLLOWING;
  const ranges = [recurrenceRange, getMember(event, 'recurrenceRange'), getMember(input, 'recurrenceRange')];
  return ranges.find(isRange) ?? RecurrenceRange.ONE;
}

/** The one time of a series that a change means, if it does. */
export function getOneTime(variables: Record<string, unknown>): string | undefined {
  const { recurrenceID } = getEventUri(variables);
  return recurrenceID && getRange(variables) === RecurrenceRange.ONE ? recurrenceID : undefined;
}

type Rename = (
  variables: Record<string, unknown>,
  former: string,
  current: string,
) => Record<string, unknown>;

const renameIn =
  (members: readonly string[]): Rename =>
  (variables, former, current) =>
    JSON.parse(
      JSON.stringify(variables, (name, value) =>
        members.includes(name) && value === former ? current : value,
      ),
    );

/** Gives the variables of a change with another calendar in place of the one that they name. */
export const renameCalendar = renameIn(CALENDAR_MEMBERS);

/** The same for its event. */
export const renameEvent = renameIn(EVENT_MEMBERS);

/** The same for one time of a series. */
export const renameTime = renameIn(['recurrenceID']);

function share(first: readonly string[], second: readonly string[]): boolean {
  return first.some((uid) => second.includes(uid));
}

/**
 * Whether the order of the two changes matters: they are about the same event or series, or about one calendar of
 * which one of them decides whether it exists.
 */
export function isTied(first: ChangeSubject, second: ChangeSubject): boolean {
  if (share(first.events, second.events)) return true;
  if (!share(first.calendars, second.calendars)) return false;
  const parts = [first.calendarPart, second.calendarPart];
  return parts.includes('existence') || !parts.includes('none');
}
