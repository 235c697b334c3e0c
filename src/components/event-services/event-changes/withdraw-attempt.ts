import { difference } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
import type { GraphqlClient } from '@/client/graphql';
import type { EventInput } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { type EventClient, fetchNewestEvent, htmlToText } from '@/client/models';
import { attendeesFromConnection, type CreateAttempt } from '@/components/form-model';
import { ATTENDEES_MAX_FETCH } from '@/config';
import { getEventTitle } from '@/ui/text';
import { fetchDefaultCalendar, withdrawEvent } from './withdraw-event';

type Seen = Pick<EventInput, 'title' | 'from' | 'to' | 'description' | 'location'>;

const toLook = ({ title, from, to, description, location }: Seen) => [
  getEventTitle(title),
  Date.parse(from),
  Date.parse(to),
  htmlToText(description ?? '').trim(),
  location?.description ?? '',
];

/** Whether somebody has changed an event since a request without an answer has made it. Then it is no mere trace of that. */
async function hasGoneOn(client: EventClient, { uid, calendar, content }: CreateAttempt): Promise<boolean> {
  const event = await fetchNewestEvent(client, { uid, calendar }, ATTENDEES_MAX_FETCH).catch(
    (error: unknown) => {
      if (!getRefusalType(error)) throw error;
    },
  );
  if (!event) return false;
  const sent: Seen & Pick<EventInput, 'attendees'> = JSON.parse(content);
  const invited = sent.attendees?.map(({ email }) => email.toLowerCase()) ?? [];
  const guests = attendeesFromConnection(event.attendeesConnection, event.organizer.email).flatMap(
    ({ email, isOrganizer }) => (isOrganizer ? [] : email.toLowerCase()),
  );
  return difference(guests, invited).length > 0 || !isEqual(toLook(event), toLook(sent));
}

/**
 * Deletes what an attempt at a new event may have made. One that a draft has kept may be old, and stays where somebody has gone on
 * with its event since.
 */
export async function withdrawAttempt(
  client: Pick<GraphqlClient, 'mutate' | 'query'>,
  attempt: CreateAttempt,
  isOfDraft: boolean,
): Promise<void> {
  const { uid, content } = attempt;
  const calendar = attempt.calendar || (await fetchDefaultCalendar());
  const isKept = isOfDraft && (await hasGoneOn(client, { uid, calendar, content }));
  if (!isKept) await withdrawEvent(client, { uid, calendar });
}
