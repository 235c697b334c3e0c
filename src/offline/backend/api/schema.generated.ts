// Made from src/config/graphql-schema/calendar-schema.ts by the build: change that file, not this one.

import type { Access, AttendeeRole, AttendeeStatus, CalendarInviteType, CalendarReaction, CalendarType, ComponentType, DescType, EventSource, RecurrenceRange } from './enums';

/**
 * A flat attendee with a required avatar but no role, so it can't stand in for Attendee.
 */
export interface AMPAttendee {
  email: string;
  name: string;
  status: AttendeeStatus;
  avatar: string;
}

/**
 * The answer to appendCalendarAttendeeByToken. Both members of the token object may be null, so
 * having the object doesn't mean having a token text.
 */
export interface AppendToCalendarByTokenOutput {
  token: SharingToken;
}

/**
 * The url and shareID may both be absent, so test the one you need. AttachInput has the same
 * members, so a read attachment can be sent back as it is.
 */
export interface Attach {
  url?: string | null;
  shareID?: string | null;
  filename: string;
  size: number;
  thumb?: string | null;
  isFolder?: boolean | null;
}

/**
 * The mutations that append, delete, re-invite or update an attendee answer with a list of these,
 * not with the event.
 */
export interface Attendee {
  email: string;
  name: string;
  role: AttendeeRole;
  status: AttendeeStatus;
}

/**
 * Has cursors for both ends of the page, while EventPageInfo has only the two flags.
 */
export interface AttendeePageInfo {
  startCursor: string;
  endCursor: string;
  hasNextPage: boolean;
  hasPreviousPage: boolean;
}

/**
 * The read shape. Several members can't be written through CalendarInput or UpdateCalendarInput,
 * among them owner, access and etag.
 */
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
  /**
   * This field takes an argument of its own, listed under the same name in CalendarArguments.
   */
  attendees: CalendarAttendee[];
  reminders?: Reminder[] | null;
  sortWeight: number;
  access: Access;
  image?: string | null;
  isDefault: boolean;
  status: AttendeeStatus;
  hiddenStatus: CalendarHiddenStatus;
  sync?: CalendarSync | null;
  sharingToken?: SharingToken | null;
  /**
   * A plain text apart from sharingToken, which pairs its text with an access level.
   */
  publicAccessToken?: string | null;
  catalogPath: string;
  isUnsubscribable: boolean;
  etag: string;
}

/**
 * Keys are the names of Calendar's fields, and each value is the set of arguments which that field
 * takes. For example, attendees can be asked for with { inviteTypes: ['TOKEN'] }.
 */
export interface CalendarArguments {
  attendees: { inviteTypes?: CalendarInviteType[] | null; };
}

/**
 * The e-mail sits inside user, while CalendarAttendeeInput has it at the top; converting one to
 * the other means lifting it out.
 */
export interface CalendarAttendee {
  user: PublicUser;
  status: AttendeeStatus;
  access: Access;
  inviteType: CalendarInviteType;
}

export interface CalendarHiddenStatus {
  mobile?: boolean | null;
  web?: boolean | null;
  webWidget?: boolean | null;
}

/**
 * Holds no uid, so it can describe a calendar to an invited person but can't address it in a later
 * call.
 */
export interface CalendarInfoForAttendee {
  title: string;
  owner: PublicUser;
}

/**
 * The address may be missing when read; CalendarSyncInput requires it.
 */
export interface CalendarSync {
  URL?: string | null;
}

/**
 * Only the link and its expiry are certain. Check numericID and pin before showing them.
 */
export interface CallLink {
  link: string;
  expiresOn: string;
  numericID?: string | null;
  pin?: string | null;
}

/**
 * Carries the original beside the new link, so results can be matched by text instead of by
 * position.
 */
export interface ClickerLink {
  original: string;
  clickerLink: string;
}

export interface ComplaintEventSpamPayload {
  uid: string;
  calendar: string;
}

/**
 * Answers describe rooms as objects, but Location.confrooms, EventInput.confrooms and
 * DeleteConfroomInput use plain texts.
 */
export interface Confroom {
  email: string;
  title: string;
  role?: string | null;
}

export interface CreatePublicTokenOutput {
  token: string;
}

export interface CustomAction {
  category?: string | null;
  title?: string | null;
}

/**
 * Mostly for reading: CustomPropsInput accepts only the intranet part, and on creation specProject
 * is a member of EventInput itself.
 */
export interface CustomProps {
  advent: boolean;
  specProject?: string | null;
  MLPhone?: string | null;
  MLData?: MLData | null;
  intranet?: IntranetProps | null;
}

/**
 * Holds the whole calendar, though DeleteEventInput names it by text. The recurrence members tell
 * a deleted occurrence or range from a whole event.
 */
export interface DeletedEvent {
  uid: string;
  recurrenceID?: string | null;
  recurrenceRange?: RecurrenceRange | null;
  calendar: Calendar;
}

export interface EmailNotificationsSettings {
  changeNotificationsEnabled: boolean;
  acceptedNotificationsEnabled: boolean;
  declinedNotificationsEnabled: boolean;
  tentativeNotificationsEnabled: boolean;
}

/**
 * Every object member here is declared in this file, so a change to a nested type reaches each
 * query that returns events.
 */
export interface Event {
  uid: string;
  title: string;
  from: string;
  to: string;
  status: AttendeeStatus;
  fullDay: boolean;
  description: string;
  descType?: DescType | null;
  location?: Location | null;
  attendees: Attendee[];
  suggestsEventTime: SuggestEventTime[];
  confrooms: Confroom[];
  /**
   * Paged through the arguments in EventArguments, so one answer may hold fewer people than
   * attendeesCount.
   */
  attendeesConnection: EventAttendeesConnection;
  attendeesCount: number;
  /**
   * A full Calendar, where the hand-written event type settles for uid and type.
   */
  calendar: Calendar;
  reminders?: Reminder[] | null;
  attendeesCanInvite: boolean;
  timeReserved: boolean;
  recurrence?: Recurrence | null;
  call?: string | null;
  chat?: string | null;
  organizer: EventAttendee;
  recurrenceID?: string | null;
  access: Access;
  attaches: Attach[];
  isVirtual: boolean;
  isDeleted: boolean;
  payload?: string | null;
  ampToken: string;
  /**
   * Events within events: GraphQL needs the nesting spelled out, so an answer goes only as deep as
   * the query does.
   */
  intersectingEvents: Event[];
  durationText?: string | null;
  isOrganizer: boolean;
  updatedAt: string;
  inviteMessageInfo?: InviteMessageInfo | null;
  inviteMessageAttaches?: InviteMessageAttach[] | null;
  source: EventSource;
  color: string;
  customProps?: CustomProps | null;
  note?: Note | null;
  hasConfrooms: boolean;
  isDescriptionHTML: boolean;
  componentType: ComponentType;
}

/**
 * Gives the arguments of Event's own fields. A next page of attendees is { first: 50, after:
 * endCursor }, while intersectingEvents can't be asked for without onlyTimeReserved.
 */
export interface EventArguments {
  attendeesConnection: { first?: number | null; after?: string | null; };
  intersectingEvents: { onlyTimeReserved: boolean; };
}

/**
 * Has the address both at the top and inside user, and a display name in two places, either of
 * which may be null.
 */
export interface EventAttendee {
  email: string;
  name?: string | null;
  user: PublicUser;
  role: AttendeeRole;
  status: AttendeeStatus;
  isOrganizer: boolean;
  avatar: string;
  mailToLink: string;
}

export interface EventAttendeesConnection {
  pageInfo: AttendeePageInfo;
  edges: EventAttendeesEdge[];
}

/**
 * Each edge has its own cursor, so paging can resume after any attendee, not only at the end of a
 * page.
 */
export interface EventAttendeesEdge {
  node: EventAttendee;
  cursor: string;
}

export interface EventConnection {
  pageInfo: EventPageInfo;
  edges: EventEdge[];
}

export interface EventEdge {
  node: Event;
  cursor: string;
}

/**
 * hasEvents stands apart from the connection, so a query can ask whether there is something
 * without fetching a page.
 */
export interface EventInbox {
  hasEvents: boolean;
  connection: EventConnection;
}

export interface EventInboxArguments {
  connection: { first?: number | null; after?: string | null; };
}

/**
 * Without cursors here, the position for the next page has to come from an edge, such as the last
 * one.
 */
export interface EventPageInfo {
  hasNextPage: boolean;
  hasPreviousPage: boolean;
}

export interface ForceSyncCalendarOutput {
  calendar: string;
}

/**
 * Busy and tentative times are separate lists; combine them to get all the time that may be taken.
 */
export interface Freebusy {
  user: string;
  freebusy: Interval[];
  tentative: Interval[];
}

/**
 * The members are nullable but not optional: an object without latitude fails the type check, one
 * with null passes.
 */
export interface Geo {
  latitude: number | null;
  longitude: number | null;
}

export interface Holiday {
  kind: string;
  date: string;
}

export interface Inbox {
  events: EventInbox;
}

/**
 * Shared by free/busy answers, room busyness and seriesByEvent. Both ends are texts, so parse them
 * before doing arithmetic.
 */
export interface Interval {
  from: string;
  to: string;
}

export interface IntranetProps {
  subtype?: string | null;
}

/**
 * Not interchangeable with Attach: it has a path, a folder and a name, but no size or shareID.
 */
export interface InviteMessageAttach {
  path: string;
  folderID: string;
  name: string;
}

export interface InviteMessageInfo {
  uidl: string;
  folderID: string;
  threadID: string;
  subject: string;
  from: string;
}

/**
 * Shadows the browser's global Location type inside this module; elsewhere, import it explicitly
 * or the global one is meant.
 */
export interface Location {
  description?: string | null;
  confrooms?: string[] | null;
  geo?: Geo | null;
}

/**
 * Every member may be null, nested ones included, so a reader has to check both departure and
 * departure.city.
 */
export interface MLData {
  type?: string | null;
  subtype?: string | null;
  address?: string | null;
  objectName?: string | null;
  departure?: MLLocation | null;
  arrival?: MLLocation | null;
  transferNumber?: string | null;
  orderURL?: string | null;
  shop?: string | null;
  price?: MLPriceInfo | null;
  customAction?: CustomAction | null;
  localTime?: MLLocalTime | null;
  eventName?: string | null;
}

export interface MLLocalTime {
  from?: string | null;
  to?: string | null;
}

export interface MLLocation {
  city?: string | null;
  station?: string | null;
  address?: string | null;
}

/**
 * Amount and currency are nullable independently; a price can arrive with just one of them.
 */
export interface MLPriceInfo {
  amount?: number | null;
  currency?: string | null;
}

export interface Note {
  uid: string;
}

/**
 * Has no owner, access or attendees. Subscribing by its uid answers with a full Calendar.
 */
export interface PublicCalendar {
  uid: string;
  title: string;
  description: string;
  color: string;
  sortWeight: number;
  image?: string | null;
  catalogPath: string;
  alternativePaths?: string[] | null;
}

/**
 * Carries times but no title, description or attendees, and its calendar is reduced to a uid.
 */
export interface PublicEvent {
  uid: string;
  from: string;
  to: string;
  fullDay: boolean;
  calendar: PublicEventCalendar;
  recurrenceID?: string | null;
}

export interface PublicEventCalendar {
  uid: string;
}

export interface PublicUser {
  email: string;
  name?: string | null;
}

/**
 * The text and exdates exist only when read. RecurrenceInput lacks both, so drop them before
 * sending a rule back; on creation exdates go on EventInput.
 */
export interface Recurrence {
  freq: string;
  interval?: number | null;
  weekdays?: RecurrenceWeekDay[] | null;
  monthdays?: number[] | null;
  months?: number[] | null;
  count?: number | null;
  until?: string | null;
  text?: string | null;
  exdates?: string[] | null;
}

export interface RecurrenceWeekDay {
  day: string;
  offset?: number | null;
}

export interface Reminder {
  type: string;
  interval: number;
}

/**
 * Both members may be null here, but SharingTokenInput requires them, so a read token needs a
 * check before it is sent.
 */
export interface SharingToken {
  token?: string | null;
  access?: Access | null;
}

export interface Stats {
  eventCount: number;
  eventTime: number;
  callTime: number;
  participantCount: number;
  mlEventCount: number;
  deliveryCount: number;
  transferCount: number;
  activityCount: number;
  maxDeliveriesFromShop: number;
  /**
   * A list, so more than one shop can hold the maximum.
   */
  shopsWithMaxDeliveries: string[];
}

export interface SuggestEventTime {
  from: string;
  to: string;
  author: PublicUser;
  comment?: string | null;
}

/**
 * Read as an object, but changed through UserUpdateInput as a plain timezone text and a separate
 * regionID.
 */
export interface TimezoneInfo {
  name: string;
  offset: number;
  regionID: number;
}

/**
 * Working days, features and options are always present, while the two reminder and notification
 * settings may be null.
 */
export interface User {
  email: string;
  name: string;
  workingDays: string[];
  workingTime: WorkingTime;
  timezone: TimezoneInfo;
  tutorial: string;
  emailRemindersEnabled?: boolean | null;
  notifications?: EmailNotificationsSettings | null;
  features: string[];
  options: UserOptions;
  defaultCalendar: string;
}

export interface UserOptions {
  isBiz: boolean;
  hasZuntalAccount: boolean;
}

export interface UserStats {
  email: string;
  year: number;
  data: Stats;
}

export interface WorkingTime {
  from: string;
  to: string;
}

/**
 * Holds only the answer. Neither this input nor the arguments of reactAMPEvent name an event.
 */
export interface AMPReact {
  status: AttendeeStatus;
}

/**
 * Wraps the attendee in an object, whereas updateAttendee takes AttendeeInput directly.
 */
export interface AppendAttendeeInput {
  attendee: AttendeeInput;
}

export interface AppendConfroomInput {
  confroom: ConfroomInput;
}

export interface AttachInput {
  url?: string | null;
  shareID?: string | null;
  filename: string;
  size: number;
  thumb?: string | null;
  isFolder?: boolean | null;
}

export interface AttendeeInput {
  email: string;
  role: AttendeeRole;
}

export interface CalendarAttendeeInput {
  email: string;
  access: Access;
}

/**
 * One calendar's flags; calendarsHideStatus takes a list of these, so several calendars can change
 * in one call.
 */
export interface CalendarHiddenModelInput {
  uid: string;
  status: CalendarHiddenStatusInput;
}

export interface CalendarHiddenStatusInput {
  mobile?: boolean | null;
  web?: boolean | null;
  webWidget?: boolean | null;
}

/**
 * Used both for plain calendars and for synced ones, where the external address travels beside it
 * in CalendarSyncInput. Reminders are required, so send an empty list for none.
 */
export interface CalendarInput {
  uid: string;
  title: string;
  description: string;
  color?: string | null;
  freebusyEnabled?: boolean | null;
  shareReminders?: boolean | null;
  attendees?: CalendarAttendeeInput[] | null;
  reminders: ReminderInput[];
  sortWeight: number;
  calendarType?: CalendarType | null;
}

export interface CalendarSyncInput {
  URL: string;
}

/**
 * An empty object is valid, but the mutation's input argument itself can't be left out.
 */
export interface CallLinkInput {
  userEmail?: string | null;
  eventTitle?: string | null;
  type?: string | null;
}

export interface ComplaintEventSpamInput {
  uid: string;
  calendar: string;
}

export interface ConfroomInput {
  title: string;
  email: string;
  role?: string | null;
}

export interface CustomPropsInput {
  intranet?: IntranetPropsInput | null;
}

export interface DeleteAttendeeInput {
  attendee: string;
}

export interface DeleteConfroomInput {
  confroom: string;
}

/**
 * Names the event by its own uid and calendar members instead of through EventURI, and can carry a
 * comment.
 */
export interface DeleteEventInput {
  uid: string;
  recurrenceID?: string | null;
  recurrenceRange?: RecurrenceRange | null;
  calendar: string;
  comment?: string | null;
}

/**
 * Each flag may be omitted, though the read type has them all, so a single setting can be sent
 * alone.
 */
export interface EmailNotificationsSettingsInput {
  changeNotificationsEnabled?: boolean | null;
  acceptedNotificationsEnabled?: boolean | null;
  declinedNotificationsEnabled?: boolean | null;
  tentativeNotificationsEnabled?: boolean | null;
}

/**
 * The uid is chosen by the caller. Attendees, reminders and recurrence can be given at once here,
 * but later change through mutations of their own.
 */
export interface EventInput {
  uid: string;
  title: string;
  from: string;
  to: string;
  fullDay?: boolean | null;
  /**
   * Must be present even when there is nothing to say; in UpdateEventInput it is optional.
   */
  description: string;
  descType?: DescType | null;
  location?: LocationInput | null;
  calendar?: string | null;
  attendees?: AttendeeInput[] | null;
  reminders?: ReminderInput[] | null;
  attendeesCanInvite?: boolean | null;
  timeReserved?: boolean | null;
  recurrence?: RecurrenceInput | null;
  call?: string | null;
  chat?: string | null;
  attaches?: AttachInput[] | null;
  payload?: string | null;
  source?: EventSource | null;
  exdates?: string[] | null;
  color?: string | null;
  note?: NoteInput | null;
  specProject?: string | null;
  customProps?: CustomPropsInput | null;
  confrooms?: string[] | null;
}

/**
 * The address of an event in most event mutations: uid and calendar together, with recurrenceID
 * added to point at one occurrence.
 */
export interface EventURI {
  uid: string;
  calendar: string;
  recurrenceID?: string | null;
}

export interface ForceSyncCalendarInput {
  calendar: string;
}

export interface GeoInput {
  latitude: number | null;
  longitude: number | null;
}

export interface IntranetPropsInput {
  subtype?: string | null;
}

export interface LocationInput {
  description?: string | null;
  confrooms?: string[] | null;
  geo?: GeoInput | null;
}

/**
 * Needs both calendars, since the event's address includes the one that it leaves.
 */
export interface MoveEventToCalendarInput {
  uid: string;
  recurrenceID?: string | null;
  oldCalendar: string;
  newCalendar: string;
}

export interface NoteInput {
  uid?: string | null;
}

export interface ReactCalendarWithStatusInput {
  uid: string;
  status: CalendarReaction;
}

export interface ReactCommentedEventInput {
  uid: string;
  calendar: string;
  comment?: string | null;
  recurrenceID?: string | null;
}

/**
 * Has no status. The reactEvent mutation takes ReactEventWithStatusInput, so code that sends an
 * answer must use that one.
 */
export interface ReactEventInput {
  uid: string;
  calendar: string;
  recurrenceID?: string | null;
}

export interface ReactEventWithStatusInput {
  uid: string;
  calendar: string;
  recurrenceID?: string | null;
  status: AttendeeStatus;
  comment?: string | null;
  recurrenceRange?: RecurrenceRange | null;
  setDefaultReminders?: boolean | null;
}

/**
 * Both count and until are optional, and the type doesn't stop a caller from sending the two
 * together.
 */
export interface RecurrenceInput {
  freq: string;
  interval?: number | null;
  weekdays?: RecurrenceWeekDayInput[] | null;
  monthdays?: number[] | null;
  months?: number[] | null;
  count?: number | null;
  until?: string | null;
}

export interface RecurrenceWeekDayInput {
  day: string;
  offset?: number | null;
}

export interface ReInviteAttendeeInput {
  attendee: ReInviteInput;
}

export interface ReInviteInput {
  email: string;
}

export interface ReminderInput {
  type: string;
  interval: number;
}

/**
 * The extra layer in UpdateEventInput: a new place is sent as { location: { location: {
 * description: 'Room 5' } } }.
 */
export interface SetLocation {
  location?: LocationInput | null;
}

/**
 * The same layer for the call link, which creation takes as plain text.
 */
export interface SetURL {
  url?: string | null;
}

export interface SharingTokenInput {
  token: string;
  access: Access;
}

export interface SuggestEventTimeInput {
  from: string;
  to: string;
  comment?: string | null;
}

/**
 * The uid is a separate argument of updateCalendar. Attendees and calendar type are not among the
 * members, and attendees have mutations of their own.
 */
export interface UpdateCalendarInput {
  title?: string | null;
  description?: string | null;
  color?: string | null;
  freebusyEnabled?: boolean | null;
  shareReminders?: boolean | null;
  receiveSharedReminders?: boolean | null;
  reminders?: ReminderInput[] | null;
  sortWeight?: number | null;
  sharingToken?: SharingTokenInput | null;
}

export interface UpdateEventColorInput {
  eventURI: EventURI;
  color: string;
}

/**
 * Has no attendees, reminders, recurrence, color or calendar: each of these has its own mutation,
 * so a form that changes several needs several calls.
 */
export interface UpdateEventInput {
  title?: string | null;
  from?: string | null;
  to?: string | null;
  fullDay?: boolean | null;
  description?: string | null;
  descType?: DescType | null;
  location?: SetLocation | null;
  timeReserved?: boolean | null;
  call?: SetURL | null;
  chat?: string | null;
  attaches?: AttachInput[] | null;
  comment?: string | null;
  payload?: string | null;
  attendeesCanInvite?: boolean | null;
  note?: NoteInput | null;
  confrooms?: string[] | null;
}

export interface UpdateEventRecurrenceInput {
  recurrence?: RecurrenceInput | null;
}

/**
 * Here event and calendar are plain members, not an EventURI. The list is required, so removing
 * reminders can't be expressed by leaving it out.
 */
export interface UpdateRemindersInput {
  event: string;
  recurrenceID?: string | null;
  calendar: string;
  reminders: ReminderInput[];
}

/**
 * Defaults differ from the read type: here each member may be absent, and the zone is a text.
 */
export interface UserUpdateInput {
  workingDays?: string[] | null;
  workingTime?: WorkingTimeInput | null;
  timezone?: string | null;
  emailRemindersEnabled?: boolean | null;
  notifications?: EmailNotificationsSettingsInput | null;
  regionID?: number | null;
  tutorial?: string | null;
  defaultCalendar?: string | null;
}

export interface WorkingTimeInput {
  from: string;
  to: string;
}

/**
 * Maps each query to the type of its answer; its arguments are under the same key in
 * QueryArguments. A nullable answer, such as event, has to be checked before use.
 */
export interface Query {
  noop?: boolean | null;
  calendars: Calendar[];
  publicCalendars: PublicCalendar[];
  calendar: Calendar;
  checkValidityForExternalCalendarURL: boolean;
  calendarInfoForAttendeeByToken: CalendarInfoForAttendee;
  clickerLinks: ClickerLink[];
  clickerLinksMobile: ClickerLink[];
  event?: Event | null;
  eventsByURIs: Event[];
  eventInAnyCalendar?: Event | null;
  ampEvent?: Event | null;
  events: Event[];
  eventsBySearch: Event[];
  inbox: Inbox;
  /**
   * A list of lists, unlike the flat list of the same name on Event.
   */
  intersectingEvents: Event[][];
  seriesByRRule?: string[] | null;
  seriesByEvent?: Interval[] | null;
  freebusy: Freebusy[];
  freebusySingle: Freebusy;
  confroomBusyness: Interval[];
  congratulation: string;
  holidays: Holiday[];
  loadtest: Event[];
  publicEvents: PublicEvent[];
  publicUser: PublicUser;
  user?: User | null;
  userYearStats: UserStats;
}

/**
 * Queries that take no arguments have no key here: noop, inbox, loadtest and user. Code that is
 * generic over Query's keys must allow for that.
 */
export interface QueryArguments {
  calendars: { onlyAccepted?: boolean | null; };
  publicCalendars: { extendedList?: boolean | null; };
  calendar: { uid: string; };
  checkValidityForExternalCalendarURL: { url: string; };
  calendarInfoForAttendeeByToken: { token: string; };
  clickerLinks: { links: string[]; };
  clickerLinksMobile: { links: string[]; };
  /**
   * The occurrence is called recurrentID here but recurrenceID in eventInAnyCalendar; mixing them
   * up sends an unknown argument.
   */
  event: { eventUID: string; calendarUID: string; recurrentID?: string | null; descType?: string | null; };
  eventsByURIs: { uris: EventURI[]; };
  eventInAnyCalendar: { eventUID: string; recurrenceID?: string | null; };
  ampEvent: { recurrenceID?: string | null; };
  /**
   * Only the two ends of the period are required. The number of events is limited with first,
   * while eventsBySearch uses limit and offset.
   */
  events: { from: string; to: string; calendars?: string[] | null; buildVirtual?: boolean | null; updatedAt?: string | null; showDeclined?: boolean | null; first?: number | null; descType?: string | null; fallbackDefaultCalendar?: boolean | null; };
  eventsBySearch: { from: string; to: string; calendars?: string[] | null; pattern: string; limit?: number | null; offset?: number | null; descType?: string | null; };
  intersectingEvents: { onlyTimeReserved: boolean; events: EventURI[]; };
  seriesByRRule: { recurrence: RecurrenceInput; start: string; end: string; };
  seriesByEvent: { eventUID: string; calendarUID: string; start: string; end: string; };
  /**
   * Takes a list of users and answers with a list; freebusySingle takes forUser and answers with
   * one object.
   */
  freebusy: { from: string; to: string; forUsers: string[]; excludeUID?: string | null; excludeRecurrenceDate?: string | null; };
  freebusySingle: { from: string; to: string; forUser: string; excludeUID?: string | null; excludeRecurrenceDate?: string | null; };
  confroomBusyness: { from: string; to: string; confroomUID: string; excludeEventUID?: string | null; };
  congratulation: { name: string; length: string; userContext: string; holiday: string; };
  holidays: { from: string; to: string; };
  publicEvents: { from: string; to: string; token: string; };
  publicUser: { token: string; };
  userYearStats: { year: number; };
}

/**
 * Maps each mutation to its answer. Many answers are nullable, so an error-free response can still
 * hold no event or calendar.
 */
export interface Mutation {
  noop?: boolean | null;
  appendAttendee: Attendee[];
  deleteAttendee: Attendee[];
  reInviteAttendee: Attendee[];
  updateAttendee: Attendee[];
  changeOrganizer?: Attendee | null;
  createCalendar: Calendar;
  createSyncedCalendar: Calendar;
  forceSyncCalendar: ForceSyncCalendarOutput;
  updateCalendar?: Calendar | null;
  deleteCalendar?: boolean | null;
  appendCalendarAttendee?: CalendarAttendee[] | null;
  forceAppendCalendarAttendee?: CalendarAttendee[] | null;
  deleteCalendarAttendee?: CalendarAttendee[] | null;
  changeCalendarAttendee?: CalendarAttendee[] | null;
  subscribeToPublicCalendar: Calendar;
  reactCalendar?: Calendar | null;
  createPublicToken: CreatePublicTokenOutput;
  deletePublicToken: boolean;
  appendCalendarAttendeeByToken: AppendToCalendarByTokenOutput;
  calendarsHideStatus: boolean;
  appendConfroom: Confroom[];
  deleteConfroom: Confroom[];
  createEvent?: Event | null;
  updateEvent?: Event | null;
  moveEventToCalendar?: Event | null;
  deleteEvent?: DeletedEvent | null;
  updateEventRecurrence?: Event | null;
  complaintSpam?: ComplaintEventSpamPayload | null;
  createOverride?: Event | null;
  splitFromFollowing?: Event | null;
  reactEvent?: Event | null;
  reactAMPEvent?: Event | null;
  createCallLink?: CallLink | null;
  updateColor?: string | null;
  /**
   * Single entries may be null as well as the list, so filter them before use.
   */
  updateReminders?: (Reminder | null)[] | null;
  createSuggestEventTime: SuggestEventTime;
  createUser: User;
  updateUser: User;
  deleteUser: string;
}

/**
 * Pairs with Mutation by key; noop, createUser and deleteUser take no arguments and are absent.
 */
export interface MutationArguments {
  appendAttendee: { uri: EventURI; input: AppendAttendeeInput; recurrenceRange?: RecurrenceRange | null; };
  deleteAttendee: { uri: EventURI; input: DeleteAttendeeInput; recurrenceRange?: RecurrenceRange | null; };
  reInviteAttendee: { uri: EventURI; input: ReInviteAttendeeInput; recurrenceRange?: RecurrenceRange | null; };
  updateAttendee: { uri: EventURI; input: AttendeeInput; recurrenceRange?: RecurrenceRange | null; };
  changeOrganizer: { uri: EventURI; user: string; };
  createCalendar: { calendar: CalendarInput; };
  createSyncedCalendar: { sync: CalendarSyncInput; calendar: CalendarInput; };
  forceSyncCalendar: { calendar: ForceSyncCalendarInput; };
  updateCalendar: { uid: string; calendar: UpdateCalendarInput; };
  deleteCalendar: { uid: string; };
  appendCalendarAttendee: { uid: string; attendee: CalendarAttendeeInput; };
  forceAppendCalendarAttendee: { uid: string; attendee: CalendarAttendeeInput; };
  deleteCalendarAttendee: { uid: string; attendee: string; };
  changeCalendarAttendee: { uid: string; attendee: CalendarAttendeeInput; };
  subscribeToPublicCalendar: { uid: string; };
  reactCalendar: { input: ReactCalendarWithStatusInput; };
  createPublicToken: { uid: string; };
  deletePublicToken: { uid: string; };
  appendCalendarAttendeeByToken: { token: string; };
  /**
   * The list may be null or left out, so this mutation can be called with no input.
   */
  calendarsHideStatus: { input?: CalendarHiddenModelInput[] | null; };
  appendConfroom: { uri: EventURI; input: AppendConfroomInput; recurrenceRange?: RecurrenceRange | null; };
  deleteConfroom: { uri: EventURI; input: DeleteConfroomInput; recurrenceRange?: RecurrenceRange | null; };
  createEvent: { event: EventInput; };
  /**
   * The range is a sibling of the event data, not part of it, and may be omitted.
   */
  updateEvent: { uri: EventURI; recurrenceRange?: RecurrenceRange | null; event: UpdateEventInput; };
  moveEventToCalendar: { input: MoveEventToCalendarInput; };
  deleteEvent: { event: DeleteEventInput; };
  /**
   * Accepts no recurrenceRange, unlike updateEvent.
   */
  updateEventRecurrence: { uri: EventURI; input: UpdateEventRecurrenceInput; };
  complaintSpam: { input: ComplaintEventSpamInput; };
  createOverride: { uri: EventURI; };
  /**
   * The caller supplies the uid of the new series, so it must be created before the call.
   */
  splitFromFollowing: { uri: EventURI; newUID: string; };
  reactEvent: { input: ReactEventWithStatusInput; };
  reactAMPEvent: { input: AMPReact; };
  createCallLink: { input: CallLinkInput; };
  updateColor: { input: UpdateEventColorInput; };
  updateReminders: { input: UpdateRemindersInput; };
  createSuggestEventTime: { uri: EventURI; input: SuggestEventTimeInput; };
  updateUser: { update: UserUpdateInput; };
}
