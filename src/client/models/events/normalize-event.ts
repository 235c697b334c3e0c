/*
 * Adds to an event what the views derive from it: a uri, whether it may be edited and whether the
 * user may suggest another time. The result is kept by the event object, so access, source and the
 * current user's email count as they were when that object was first seen.
 */
import { getCurrentUserEmail } from '@/client/user';
import { Access, EventSource } from '@/config';
import {
  ALTERNATIVE_EVENT_TIME_SUGGESTIONS_ENABLED,
  CORP_DOMAIN,
  IS_CORP_USER,
  SPEC_PROJECT,
} from '@/config/constants';
import { getOrCreate } from '@/foundation/functions';
import type { NormalizedEvent } from './calendar-event';

interface EventFacts {
  uid: string;
  calendar: { uid: string };
  recurrenceID?: string | null;
  access?: Access;
  source?: EventSource;
  call?: string | null;
  specProject?: string | null;
  customProps?: { specProject?: string | null } | null;
  attendeesConnection?: { edges: readonly { node: { user: { email: string } } }[] } | null;
}

/** An event that has not changed gives the same object again, so that its card is not drawn anew. */
const normalizedEvents = new WeakMap<EventFacts, NormalizedEvent<EventFacts>>();

/**
 * Empty parts drop out: uid `a` in calendar `b` without a recurrence gives `a-b`. Hyphens within
 * the parts are not escaped, so the text cannot be reliably split back.
 */
export function getEventUri(uid: string, calendarUid?: string | null, recurrenceID?: string | null): string {
  return [uid, calendarUid, recurrenceID].filter(Boolean).join('-');
}

export function normalizeEvent<E extends EventFacts>(event: E): NormalizedEvent<E>;
export function normalizeEvent(event: EventFacts): NormalizedEvent<EventFacts> {
  return getOrCreate(normalizedEvents, event, () => normalize(event));
}

function normalize(event: EventFacts): NormalizedEvent<EventFacts> {
  const isConfroom = isConfroomEvent(event);
  const isSpecProject = SPEC_PROJECT && Boolean(event.specProject || event.customProps?.specProject);
  // Missing access counts as less than full: such an event is not editable.
  const hasFullAccess = event.access === Access.FULL;
  return {
    ...event,
    call: event.call || null,
    uri: getEventUri(event.uid, event.calendar.uid, event.recurrenceID),
    isEditable: hasFullAccess && !isConfroom && !isSpecProject,
    isConfroom,
    isAllowedToSuggestAlternativeTime:
      ALTERNATIVE_EVENT_TIME_SUGGESTIONS_ENABLED && !hasFullAccess && isUserInvited(event),
  };
}

function isConfroomEvent({ uid, source }: EventFacts): boolean {
  return IS_CORP_USER && (uid.endsWith(`@${CORP_DOMAIN}`) || source === EventSource.INTRANET);
}

/**
 * Looks only through the attendees that came with the event; without a list the answer is no.
 */
function isUserInvited({ attendeesConnection }: EventFacts): boolean {
  const email = getCurrentUserEmail();
  return attendeesConnection?.edges.some(({ node }) => node.user.email === email) ?? false;
}
