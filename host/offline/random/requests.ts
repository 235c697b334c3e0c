/*
 * Translates between the model, which counts in days, and the GraphQL requests, which name times.
 * Changes go out through `toMutation`, which picks a document and its variables by the kind of
 * change; listed events come back through `toOccurrences`. Both directions count from the same
 * first start, so a day that went out comes back as the same number.
 */
import { type DocumentNode, gql } from '@apollo/client/core';
import { CreateEvent, DeleteEvent, ReactEvent } from '@/client/graphql/documents';
import { buildUpdateEventMutation } from '@/client/models';
import { MS_IN_DAY, MS_IN_HOUR } from '@/foundation/dates';
import { toDefaultCalendarUid } from '../../calendar/world/create-person';
import type { Change, Occurrence } from './calendar-model';

export const USER = 'anna@korvalo.example';
export const COLLEAGUE = 'oleg@korvalo.example';
export const NOW = Date.parse('2024-03-06T09:00:00Z');

/** Series run over the day of `NOW`, where one step of a sync ends and the next begins. */
const FIRST_START = Date.parse('2024-03-02T07:00:00Z');

export const LIST = gql(`query FetchEvents($from: Time!, $to: Time!) {
  events(from: $from, to: $to, showDeclined: true, buildVirtual: true) { uid from recurrenceID isOrganizer title status }
}`);
export const LIST_VARIABLES = { from: '2024-02-20T00:00:00Z', to: '2024-03-20T00:00:00Z' };

export interface ListAnswer {
  events: {
    uid: string;
    from: string;
    recurrenceID: string | null;
    isOrganizer: boolean;
    title: string;
    status: string;
  }[];
}

/**
 * A start at 2024-03-06T07:00Z gives day 4. One that is six hours later gives 4.25, so days need
 * not be whole.
 */
export function toOccurrences({ events }: ListAnswer): Occurrence[] {
  return events.map(({ uid, from, recurrenceID, isOrganizer, title, status }) => ({
    uid,
    day: (Date.parse(from) - FIRST_START) / MS_IN_DAY,
    isSeries: Boolean(recurrenceID),
    isInvitation: !isOrganizer,
    title,
    status,
  }));
}

function toTime(day: number, hours = 0): string {
  return new Date(FIRST_START + day * MS_IN_DAY + hours * MS_IN_HOUR).toISOString();
}

function describe(change: Change, email: string): [DocumentNode, object] {
  const { uid, day, isSeries, isInvitation, title } = change.target;
  const calendar = toDefaultCalendarUid(email);
  if (change.kind === 'create') {
    const recurrence = isSeries ? { freq: 'DAILY', interval: 1, count: change.days } : null;
    const attendees = isInvitation ? [{ email: USER, role: 'REQUIRED' }] : [];
    const times = { from: toTime(day), to: toTime(day, 1) };
    return [
      CreateEvent,
      { input: { uid, calendar, title, description: '', ...times, recurrence, attendees } },
    ];
  }
  const recurrenceRange = change.range;
  // A time is named only within a series and only when the change is not for all of it; otherwise
  // null stands for the whole event.
  const uri = { uid, calendar, recurrenceID: isSeries && recurrenceRange !== 'ALL' ? toTime(day) : null };
  if (change.kind === 'delete') return [DeleteEvent, { event: { ...uri, recurrenceRange } }];
  if (change.kind === 'answer')
    return [ReactEvent, { input: { ...uri, recurrenceRange, status: change.status } }];

  const edit = { uri, recurrenceRange, event: { title: change.title } };
  const mutation = gql(buildUpdateEventMutation(edit));
  if (recurrenceRange !== 'FOLLOWING') return [mutation, edit];
  const newUID = change.newUid;
  // The following times become a series of their own: `oldUri` says where the old one is cut, and
  // `uri` names the new one by the uid that the change has brought. The range turns to ALL because
  // the edit covers the whole new series, while the document was still built for FOLLOWING.
  return [mutation, { ...edit, oldUri: uri, newUID, uri: { uid: newUID, calendar }, recurrenceRange: 'ALL' }];
}

/** As the screens would send it. The number travels along as a variable that the server has no use for. */
export function toMutation(change: Change, email: string) {
  const [mutation, variables] = describe(change, email);
  return { mutation, variables: { ...variables, changeId: change.id } };
}
