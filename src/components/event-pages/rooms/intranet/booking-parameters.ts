/*
 * Turns form state into the query parameters of the intranet's booking page. A new booking carries
 * the whole event: times, guests, texts and repeat rule. A change or a cancellation carries only
 * ids, as the booking exists already.
 */
import { differenceInMinutes } from 'date-fns';
import { uniq } from 'es-toolkit';
import { htmlToText } from '@/client/models';
import { VIRTUAL_EVENT_UID } from '@/components/event-services';
import type { EventFormState } from '@/components/form-model';
import {
  FORMATTED_EVENT_DESCRIPTION_ENABLED,
  IS_CONF_ROOM_BOOKING_ENABLED_IN_EDIT,
} from '@/config/constants';
import { getFormTimezone } from '../../keep-hours';
import { getFormInstants } from '../form-instants';
import { recurrenceToRRule } from './series-record';

/**
 * Both limits count UTF-16 units, as slice does, so an emoji usually takes two or more.
 */
const MAX_TITLE_LENGTH = 100;
const MAX_COMMENT_LENGTH = 4000;

export interface ConfroomLinkProps extends Pick<EventFormState, 'from' | 'to' | 'fullDay' | 'recurrenceID'> {
  eventId: string;
  calendarId: string;
}

/** Half an emoji at the end has no form in an address: the link could not be made at all. */
function cut(text: string, maxLength: number): string {
  // With the u flag a whole pair reads as one code point, so only a lone half matches. The cut
  // must come first, as it is what splits pairs; the result may then be a unit shorter than the
  // limit.
  return text.slice(0, maxLength).replace(/\p{Surrogate}/gu, '');
}

export function getCreateParameters(state: EventFormState) {
  // True instants, not the form's wall clock: start goes out in milliseconds, duration in whole
  // minutes, so 10:00 to 11:30 gives 90.
  const { from, to } = getFormInstants(state);
  // The intranet takes plain text.
  const description = FORMATTED_EVENT_DESCRIPTION_ENABLED ? htmlToText(state.description) : state.description;
  // An empty part adds no blank line; if both are empty, the comment ends up undefined.
  const comment = [description, state.location.description].filter(Boolean).join('\n');
  return {
    start: from.getTime(),
    duration: differenceInMinutes(to, from),
    invited_users: uniq(state.attendees.map(({ email }) => email).filter(Boolean)).join(','),
    title: cut(state.title, MAX_TITLE_LENGTH),
    tz: getFormTimezone(),
    calendar_id: state.calendar.uid,
    enable_export_by_default: 1,
    series: recurrenceToRRule({ from, recurrence: state.recurrence }),
    ...(IS_CONF_ROOM_BOOKING_ENABLED_IN_EDIT && {
      calendar_uid: (state.uid !== VIRTUAL_EVENT_UID && state.uid) || undefined,
      recurrence_id: state.recurrenceID || undefined,
    }),
    video_conference_link: state.call || undefined,
    comment: cut(comment, MAX_COMMENT_LENGTH) || undefined,
  };
}

/** The intranet calls the event's uid "calendar_uid". */
export function getChangeParameters(
  { eventId, calendarId, recurrenceID }: ConfroomLinkProps,
  isCancel: boolean,
) {
  // The delete key alone tells a cancellation from an edit.
  return {
    calendar_id: calendarId,
    calendar_uid: eventId,
    booking_app: 1,
    ...(isCancel && { delete: 1 }),
    recurrence_id: recurrenceID || undefined,
  };
}
