/*
 * Holds two complete event records for use before the server has one of its own. The second
 * spreads the first and then overrides what differs: it has no guests, reminders or recurrence,
 * its calendar is transparent, and its times are `Date` objects where the first has strings. The
 * spread is shallow, so parts that are not overridden, such as `location`, `organizer` and
 * `attaches`, are the same objects in both. Copy them before changing anything, or the change
 * shows in both templates. Fields behind a configuration flag are absent, not null, while the flag
 * is off.
 */
import { type CalendarEvent, MOCK_ATTENDEE, type NormalizedEvent, type WithDates } from '@/client/models';
import { DEFAULT_REMINDERS } from '@/components/form-model';
import { Access, AttendeeRole, AttendeeStatus, CalendarType, EventSource, RecurrenceFreq } from '@/config';
import {
  ALTERNATIVE_EVENT_TIME_SUGGESTIONS_ENABLED,
  CONFROOMS_USING_CALENDAR_FORM,
  EVENT_NOTE_READ_ENABLED,
} from '@/config/constants';

/**
 * Both templates carry this uid, since the second inherits it, so a comparison by uid cannot tell
 * one from the other. The `uri` of the second can.
 */
export const VIRTUAL_EVENT_UID = 'VIRTUAL';
const PLACEHOLDER_TIME = '2020-10-25T15:22:23.242Z';

/** A complete record of harmless values, for an event that the server does not know yet. */
export const VIRTUAL_EVENT_TEMPLATE: CalendarEvent = {
  uid: VIRTUAL_EVENT_UID,
  title: '',
  description: '',
  color: '',
  from: PLACEHOLDER_TIME,
  to: PLACEHOLDER_TIME,
  fullDay: false,
  recurrenceID: '20201122T080000Z',
  status: AttendeeStatus.ACCEPTED,
  calendar: {
    uid: '0B22B17C-829A-40C3-8E2C-60888D70F3BB',
    color: '',
    title: 'Личный',
    type: CalendarType.PERSONAL,
    owner: { email: 'owner@placeholder.invalid', name: '' },
    isMLCostil: false,
  },
  call: null,
  isVirtual: true,
  isOrganizer: false,
  access: Access.FULL,
  ...(CONFROOMS_USING_CALENDAR_FORM && { hasConfrooms: false }),
  location: { description: '', geo: null },
  organizer: { ...MOCK_ATTENDEE },
  attendeesConnection: {
    edges: [
      {
        node: {
          user: { email: 'attendee@placeholder.invalid', name: '' },
          role: AttendeeRole.REQUIRED,
          status: AttendeeStatus.NEEDS_ACTION,
          isOrganizer: false,
        },
        cursor: 'cursor',
      },
    ],
    pageInfo: { hasNextPage: false },
  },
  attendeesCount: 1,
  reminders: DEFAULT_REMINDERS.map((reminder) => ({ ...reminder })),
  isDeleted: false,
  recurrence: {
    freq: RecurrenceFreq.DAILY,
    interval: 1,
    weekdays: null,
    monthdays: null,
    months: null,
    count: null,
    until: null,
    exdates: null,
  },
  source: EventSource.WEB,
  attaches: [],
  inviteMessageAttaches: null,
  inviteMessageInfo: null,
  customProps: null,
  ...(EVENT_NOTE_READ_ENABLED && { note: null }),
  ...(ALTERNATIVE_EVENT_TIME_SUGGESTIONS_ENABLED && { suggestsEventTime: [] }),
  attendeesCanInvite: true,
  updatedAt: '2020-11-25T15:22:23.242Z',
};

/** The grid knows the card of the event being created by its `uri`. */
export const NEW_EVENT_TEMPLATE: NormalizedEvent<WithDates<CalendarEvent>> = {
  ...VIRTUAL_EVENT_TEMPLATE,
  attendeesConnection: { edges: [], pageInfo: { hasNextPage: false } },
  recurrenceID: null,
  recurrence: null,
  reminders: [],
  from: new Date(PLACEHOLDER_TIME),
  to: new Date(PLACEHOLDER_TIME),
  calendar: { ...VIRTUAL_EVENT_TEMPLATE.calendar, color: 'transparent' },
  uri: 'newEvent',
  isEditable: true,
  isConfroom: false,
  isAllowedToSuggestAlternativeTime: false,
};
