import type { CalendarEvent, EventAttach, EventCalendar, EventOrganizer } from '@/client/models';
import { DEFAULT_RECURRENCE, type FormRecurrence } from '@/components/recurrence';
import {
  type Access,
  AttendeeRole,
  AttendeeStatus,
  CalendarType,
  CallLinkState,
  type DescType,
  type EventSource,
} from '@/config';
import type { FormAttendee } from './form-attendee';
import type { Reminder } from './reminders/reminder';

export type EventFormMode = 'create' | 'edit';

export type FormCalendar = Pick<EventCalendar, 'uid' | 'color' | 'title' | 'type' | 'owner'>;

export interface FormLocation {
  description: string;
  geo: { latitude: number; longitude: number } | null;
}

export type InviteMessage = NonNullable<CalendarEvent['inviteMessageInfo']>;
export type InviteAttach = NonNullable<CalendarEvent['inviteMessageAttaches']>[number];

/** A request to create the event. */
export interface CreateAttempt {
  uid: string;
  calendar: string;
  /** The event as it was sent, in JSON. */
  content: string;
}

/** An event as the form holds it. It is a value: every change makes a new one. */
export interface EventFormState {
  uid: string;
  recurrenceID: string | null;
  title: string;
  calendar: FormCalendar;
  /** For a full-day event the UTC midnights of the first day and of the day after the last. */
  from: Date;
  to: Date;
  fullDay: boolean;
  tz?: string;
  description: string;
  descType?: DescType;
  location: FormLocation;
  hasConfrooms?: boolean;
  /** Names of the meeting rooms that the event has, as far as it knows them itself. */
  bookedRooms?: readonly string[];
  /** Ids of the chosen meeting rooms. */
  confrooms?: readonly string[];
  recurrence: FormRecurrence;
  attendees: readonly FormAttendee[];
  /** On the server, the organizer included; `attendees` may hold only the first of them. */
  attendeesCount: number;
  hasMoreAttendees: boolean;
  /** E-mails. */
  deletedAttendees: readonly string[];
  organizer: EventOrganizer;
  attendeesCanInvite: boolean;
  eventSource: EventSource | null;
  /** Absent until somebody chooses: the form then takes the calendar's. Holds those that are not shown too. */
  reminders?: readonly Reminder[];
  call: string;
  callStage: CallLinkState;
  attaches: readonly EventAttach[];
  inviteAttaches?: readonly InviteAttach[];
  message?: InviteMessage;
  /** A token of the palette; empty for the calendar's colour. */
  color: string;
  note: { uid: string } | null;
  phone?: string;
  /** On the server; absent for a new event, like the next one. */
  updatedAt?: string;
  /** What the person may do with it. */
  access?: Access;
  mlData?: { type: string | null; subtype: string | null };
  specProject?: string;
  comment?: string;
  /** They failed, but may have arrived. A draft keeps them, or it would make the event a second time. */
  unansweredAttempts?: readonly CreateAttempt[];
}

export type SetEventFormState = (
  update: EventFormState | ((previous: EventFormState) => EventFormState),
) => void;

export function getDefaultEventFormState(): EventFormState {
  return {
    uid: '',
    recurrenceID: '',
    title: '',
    calendar: { uid: '', color: '', title: '', type: CalendarType.PERSONAL, owner: { email: '', name: '' } },
    from: new Date(),
    to: new Date(),
    fullDay: false,
    description: '',
    location: { description: '', geo: null },
    recurrence: { ...DEFAULT_RECURRENCE },
    attendees: [],
    attendeesCount: 1,
    hasMoreAttendees: false,
    deletedAttendees: [],
    organizer: { email: '', name: '', role: AttendeeRole.REQUIRED, status: AttendeeStatus.ACCEPTED },
    attendeesCanInvite: true,
    eventSource: null,
    call: '',
    callStage: CallLinkState.DEFAULT,
    attaches: [],
    color: '',
    note: null,
  };
}
