/*
 * Describes calendars as they are read and the inputs that create, change or answer them. The read
 * side nests people as user objects, while inputs name them by e-mail. The types vanish on
 * compilation, so nothing here checks an answer at run time.
 */
import type { Access, AttendeeStatus, CalendarInviteType, CalendarReaction, CalendarType } from './enums';

/*
 * The API's calendar types and inputs as the schema declares them. An input's optional member may also be null:
 * clients send either.
 */

export interface PublicUser {
  email: string;
  name?: string | null;
}

export interface Reminder {
  type: string;
  /** Seconds before the start. */
  interval: number;
}

export interface CalendarAttendee {
  user: PublicUser;
  status: AttendeeStatus;
  access: Access;
  inviteType: CalendarInviteType;
}

/**
 * Either member may be missing when read, whereas an update must send both.
 */
interface SharingToken {
  token?: string | null;
  access?: Access | null;
}

/**
 * The flags are separate per client, and null is distinct from false.
 */
interface CalendarHiddenStatus {
  mobile?: boolean | null;
  web?: boolean | null;
  webWidget?: boolean | null;
}

export interface Calendar {
  uid: string;
  title: string;
  description: string;
  type: CalendarType;
  isMLCostil: boolean;
  color: string;
  owner: PublicUser;
  freebusyEnabled: boolean;
  shareReminders: boolean;
  receiveSharedReminders: boolean;
  attendees: CalendarAttendee[];
  reminders?: Reminder[] | null;
  sortWeight: number;
  access: Access;
  image?: string | null;
  isDefault: boolean;
  status: AttendeeStatus;
  hiddenStatus: CalendarHiddenStatus;
  sync?: { URL?: string | null } | null;
  sharingToken?: SharingToken | null;
  publicAccessToken?: string | null;
  catalogPath: string;
  isUnsubscribable: boolean;
  etag: string;
}

export interface CalendarAttendeeInput {
  email: string;
  access: Access;
}

/**
 * The uid comes from the client. The kind is called calendarType here but type on Calendar.
 */
export interface CalendarInput {
  uid: string;
  title: string;
  description: string;
  color?: string | null;
  freebusyEnabled?: boolean | null;
  shareReminders?: boolean | null;
  attendees?: CalendarAttendeeInput[] | null;
  reminders: Reminder[];
  sortWeight: number;
  calendarType?: CalendarType | null;
}

/**
 * The uid is not a member, so the target calendar has to be named beside this input.
 */
export interface UpdateCalendarInput {
  title?: string | null;
  description?: string | null;
  color?: string | null;
  freebusyEnabled?: boolean | null;
  shareReminders?: boolean | null;
  /**
   * Can be set only by an update; CalendarInput has no such member.
   */
  receiveSharedReminders?: boolean | null;
  reminders?: Reminder[] | null;
  sortWeight?: number | null;
  sharingToken?: { token: string; access: Access } | null;
}

export interface ReactCalendarInput {
  uid: string;
  status: CalendarReaction;
}
