/*
 * Fetches the newest state of an event and compares it with the content that the attempt sent.
 * Added guests or a different look count as a change.
 */
import { difference } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
import type { EventInput } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { type EventClient, fetchNewestEvent, htmlToText } from '@/client/models';
import { attendeesFromConnection, type CreateAttempt } from '@/components/form-model';
import { ATTENDEES_MAX_FETCH } from '@/config';
import { getEventTitle } from '@/ui/text';

type Seen = Pick<EventInput, 'title' | 'from' | 'to' | 'description' | 'location'>;

/**
 * Brings both sides to one form: times become milliseconds, so "07:00:00Z" equals "07:00:00.000Z",
 * and a missing description equals an empty one.
 */
const toLook = ({ title, from, to, description, location }: Seen) => [
  getEventTitle(title),
  Date.parse(from),
  Date.parse(to),
  htmlToText(description ?? '').trim(),
  location?.description ?? '',
];

/** Whether somebody has changed an event since a request without an answer has made it. Then it is no mere trace of that. */
export async function hasGoneOn(
  client: EventClient,
  { uid, calendar, content }: CreateAttempt,
): Promise<boolean> {
  const event = await fetchNewestEvent(client, { uid, calendar }, ATTENDEES_MAX_FETCH).catch(
    (error: unknown) => {
      // A refusal leaves no event and gives false; other failures are thrown on, since they tell
      // nothing about the event.
      if (!getRefusalType(error)) throw error;
    },
  );
  if (!event) return false;
  const sent: Seen & Pick<EventInput, 'attendees'> = JSON.parse(content);
  const invited = sent.attendees?.map(({ email }) => email.toLowerCase()) ?? [];
  const guests = attendeesFromConnection(event.attendeesConnection, event.organizer.email).flatMap(
    ({ email, isOrganizer }) => (isOrganizer ? [] : email.toLowerCase()),
  );
  // One-sided: a guest who was invited and is now missing does not count.
  return difference(guests, invited).length > 0 || !isEqual(toLook(event), toLook(sent));
}
