import { getMember } from '@/foundation/guards';
import { getMessage, getServerMessages } from './gql-error-messages';

/** The server goes on with the value that it did not find. */
export const EVENT_NOT_FOUND = 'event was not found by value ';
/** Of a calendar that is not there, and of all that was in it. */
export const NO_ACCESS = 'no_access';

/**
 * The calendar's server has nothing any more to which the same change could be made. Of events the device's own copy says it
 * in other words: what that does not hold may be on the server all the same.
 */
export function isGone(error: unknown): boolean {
  const texts = [getMessage(error), ...getServerMessages(error)];
  // Of several parts, the others miss what a forbidden one was to make.
  if (texts.some((text) => text.startsWith('forbidden'))) return false;
  return texts.some((text) => text.startsWith(EVENT_NOT_FOUND) || text === NO_ACCESS);
}

/** The server does not refuse to change a calendar that is gone by now: its answer names none. */
export const isOfNoCalendar = (answer: unknown): boolean =>
  getMember(getMember(answer, 'data'), 'updateCalendar') === null;
