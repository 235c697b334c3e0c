import type { DefaultContext } from '@apollo/client/core';
import type { GraphqlClient } from '@/client/graphql';
import { CalendarsListQuery } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { findInOtherCalendars, findOtherCalendar } from '@/client/models';
import { getMember, getMemberText } from '@/foundation/guards';
import type { Clock } from '../clock';
import { getEventUri, renameCalendar } from './change-subject';
import { readKnown, toServerClient } from './read-events';

/**
 * For a refused change: gives its variables with the calendar to which others have moved the event meanwhile. Nothing when
 * that is not why it was refused; fails when nobody answers.
 */
export async function followCalendar(
  client: GraphqlClient,
  clock: Clock,
  variables: Record<string, unknown>,
  context: DefaultContext,
): Promise<Record<string, unknown> | undefined> {
  const uri = getEventUri(variables);
  if (!uri.calendar) return undefined;
  const found = await findInOtherCalendars(toServerClient(client, context), uri).catch((error: unknown) => {
    if (!getRefusalType(error)) throw error;
    return [];
  });
  const chosen = getMember(variables.calendarInput, 'newCalendar');
  for (const calendar of new Set(found.map((event) => event.calendar.uid))) {
    // What the device has there, too, was not moved: it is the same meeting in a calendar that somebody shares.
    const known = calendar === chosen ? null : await readKnown(client, clock, { uid: uri.uid, calendar });
    if (known === undefined) throw new Error('The device does not say which events it has');
    if (!known) return renameCalendar(variables, uri.calendar, calendar);
  }
  return undefined;
}

/**
 * For a refused change that was to take the event to a calendar which is gone, or only readable by now: the event stays in its
 * own one, and gets all else. Nothing when that is not why it was refused.
 */
export async function stayInCalendar(
  client: GraphqlClient,
  variables: Record<string, unknown>,
  context: DefaultContext,
): Promise<{ variables: Record<string, unknown>; movedTo: string } | undefined> {
  const chosen = getMemberText(variables.calendarInput, 'newCalendar');
  if (!chosen) return undefined;
  const { calendars } = (await toServerClient(client, context).query({ query: CalendarsListQuery })).data;
  const own = calendars.find(({ uid }) => uid === getEventUri(variables).calendar);
  if (!own || !findOtherCalendar(calendars, chosen)) return undefined;
  return { variables: renameCalendar(variables, chosen, own.uid), movedTo: own.title };
}
