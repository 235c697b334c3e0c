/*
 * Holds the picker's wording for each entity type, formatted once when the module loads; the
 * picker looks it up by its entityType.
 */
import { formatMessage, type PluralForms } from '@/foundation/messages';
import { ATTENDEE_STATUS_LABELS, type StatusLabels } from '../chip/status-labels';
import { messages } from '../messages';
import type { AttendeesEntityType } from './attendees-select-props';

interface SelectTexts {
  title: string;
  placeholder: string;
  organizer: string;
  /**
   * In the order one, few, many. They are spread into pluralize after the count, so the order
   * matters.
   */
  plurals: PluralForms<string>;
  /**
   * Absent for tasks, whose chips are all given the status "accepted" before they are drawn.
   */
  statusLabels?: StatusLabels;
}

const eventTexts: SelectTexts = {
  title: formatMessage(messages.attendees),
  placeholder: formatMessage(messages.chooseAttendees),
  organizer: formatMessage(messages.organizer),
  plurals: [
    formatMessage(messages.attendeeOne),
    formatMessage(messages.attendeeFew),
    formatMessage(messages.attendeeMany),
  ],
  statusLabels: ATTENDEE_STATUS_LABELS,
};

/**
 * Shared by four statuses: a calendar tells apart only those who accepted, those who declined and
 * the rest.
 */
const noAnswer = formatMessage(messages.calendarNoAnswer);

/**
 * The calendar takes the event's texts and replaces two of them. The spread has to come first, or
 * it would put the event's organizer and status labels back.
 */
export const ATTENDEES_SELECT_TEXTS: Record<AttendeesEntityType, SelectTexts> = {
  event: eventTexts,
  task: {
    title: formatMessage(messages.performers),
    placeholder: formatMessage(messages.choosePerformers),
    organizer: eventTexts.organizer,
    plurals: [
      formatMessage(messages.performerOne),
      formatMessage(messages.performerFew),
      formatMessage(messages.performerMany),
    ],
  },
  calendar: {
    ...eventTexts,
    organizer: formatMessage(messages.owner),
    statusLabels: {
      accepted: formatMessage(messages.calendarAccepted),
      declined: formatMessage(messages.calendarDeclined),
      free: noAnswer,
      busy: noAnswer,
      'needs-action': noAnswer,
      tentative: noAnswer,
    },
  },
};
