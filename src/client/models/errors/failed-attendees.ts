/*
 * Reads from an error which people could not be added to a calendar, and names them in one
 * sentence.
 */
import { ApolloError } from '@apollo/client/core';
import { formatMessage } from '@/foundation/messages';
import { capitalize, joinNames } from '@/foundation/text';
import { messages } from '../messages';

/** The calendar was made, but not for all of its attendees. */
export const PARTIAL_UPDATE_OF_ATTENDEES = 'partial update of attendees';
/** The e-mail follows. */
export const ATTENDEE_NOT_FOUND_MESSAGE = 'attendee was not found by value ';

const MAX_LABEL_LENGTH = 32;
const MAX_NAMES_SHOWN = 5;

export interface FailedAttendee {
  name?: string | null;
  email: string;
}

export function getFailedAttendees(error: unknown): readonly FailedAttendee[] {
  // Other kinds of errors, and a missing or null list, give an empty one, which the formatter
  // turns into an empty string. Callers rely on that to choose another text.
  return (error instanceof ApolloError && error.extraInfo?.failedToAdd) || [];
}

export function formatFailedAttendeesText(attendees: readonly FailedAttendee[] = []): string {
  if (attendees.length === 0) return '';
  return formatMessage(messages.failedAttendees, {
    names: capitalize(joinNames(attendees.map(getLabel), MAX_NAMES_SHOWN)),
    use: formatMessage(attendees.length === 1 ? messages.oneUses : messages.severalUse),
  });
}

function getLabel({ name, email }: FailedAttendee): string {
  // An empty name counts as none, too.
  const label = name || email;
  // The dots come on top of the limit, so a cut label has 35 characters.
  return label.length > MAX_LABEL_LENGTH ? `${label.slice(0, MAX_LABEL_LENGTH)}...` : label;
}
