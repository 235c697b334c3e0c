/**
 * The calendar API as its server, the local backend and the type generator know it. Every enumeration is a
 * plain scalar, so that a value which a newer server adds passes through instead of failing the whole answer.
 */
export const calendarSchema = `directive @auth(
  scope: String
  allowWhenDisabled: Boolean = false
  checkUserExistence: Boolean = true
  authMethods: [AuthType]! = [Oauth, Tesmar, Zuntal, Sesko]
) on FIELD_DEFINITION
directive @goField(forceResolver: Boolean, name: String) on INPUT_FIELD_DEFINITION | FIELD_DEFINITION
directive @specifiedBy(url: String!) on SCALAR

scalar Access
scalar AccessInput
scalar AttendeeRole
scalar AttendeeStatus
scalar AuthType
scalar CalendarInviteType
scalar CalendarReactionStatus
scalar CalendarType
scalar Color
scalar ColorToken
scalar ComponentType
scalar ConfroomRole
scalar Coordinate
scalar Cursor
scalar Date
scalar DayTime
scalar DescType
scalar EventSource
scalar HolidayKind
scalar ReactionStatus
scalar RecurrenceFreq
scalar RecurrenceRange
scalar RecurrenceRangeShort
scalar ReminderType
scalar Seconds
scalar Time
scalar Timezone
scalar TutorialState
scalar UID
scalar URL
scalar WeekDayName

type AMPAttendee {
  email: String!
  name: String!
  status: AttendeeStatus!
  avatar: String!
}

type AppendToCalendarByTokenOutput {
  token: SharingToken!
}

type Attach {
  url: URL
  shareID: String
  filename: String!
  size: Int!
  thumb: String
  isFolder: Boolean
}

type Attendee {
  email: String!
  name: String!
  role: AttendeeRole!
  status: AttendeeStatus!
}

type AttendeePageInfo {
  startCursor: Cursor!
  endCursor: Cursor!
  hasNextPage: Boolean!
  hasPreviousPage: Boolean!
}

type Calendar {
  uid: ID!
  title: String!
  description: String!
  type: CalendarType!
  isMLCostil: Boolean!
  color: Color!
  owner: PublicUser!
  freebusyEnabled: Boolean!
  shareReminders: Boolean!
  receiveSharedReminders: Boolean!
  attendees(inviteTypes: [CalendarInviteType!]): [CalendarAttendee!]!
  reminders: [Reminder!]
  sortWeight: Int!
  access: Access!
  image: String
  isDefault: Boolean!
  status: AttendeeStatus!
  hiddenStatus: CalendarHiddenStatus!
  sync: CalendarSync
  sharingToken: SharingToken
  publicAccessToken: String
  catalogPath: String!
  isUnsubscribable: Boolean!
  etag: String!
}

type CalendarAttendee {
  user: PublicUser!
  status: AttendeeStatus!
  access: Access!
  inviteType: CalendarInviteType!
}

type CalendarHiddenStatus {
  mobile: Boolean
  web: Boolean
  webWidget: Boolean
}

type CalendarInfoForAttendee {
  title: String!
  owner: PublicUser!
}

type CalendarSync {
  URL: URL
}

type CallLink {
  link: URL!
  expiresOn: Time!
  numericID: String
  pin: String
}

type ClickerLink {
  original: String!
  clickerLink: String!
}

type ComplaintEventSpamPayload {
  uid: UID!
  calendar: UID!
}

type Confroom {
  email: String!
  title: String!
  role: ConfroomRole
}

type CreatePublicTokenOutput {
  token: String!
}

type CustomAction {
  category: String
  title: String
}

type CustomProps {
  advent: Boolean! @deprecated
  specProject: String
  MLPhone: String
  MLData: MLData
  intranet: IntranetProps
}

type DeletedEvent {
  uid: ID!
  recurrenceID: Time
  recurrenceRange: RecurrenceRange
  calendar: Calendar!
}

type EmailNotificationsSettings {
  changeNotificationsEnabled: Boolean!
  acceptedNotificationsEnabled: Boolean!
  declinedNotificationsEnabled: Boolean!
  tentativeNotificationsEnabled: Boolean!
}

type Event {
  uid: ID!
  title: String!
  from: Time!
  to: Time!
  status: AttendeeStatus!
  fullDay: Boolean!
  description: String!
  descType: DescType
  location: Location
  attendees: [Attendee!]!
  suggestsEventTime: [SuggestEventTime!]!
  confrooms: [Confroom!]!
  attendeesConnection(first: Int, after: Cursor): EventAttendeesConnection!
  attendeesCount: Int!
  calendar: Calendar!
  reminders: [Reminder!]
  attendeesCanInvite: Boolean!
  timeReserved: Boolean!
  recurrence: Recurrence
  call: URL
  chat: String
  organizer: EventAttendee!
  recurrenceID: Time
  access: Access!
  attaches: [Attach!]!
  isVirtual: Boolean!
  isDeleted: Boolean!
  payload: String
  ampToken: String!
  intersectingEvents(onlyTimeReserved: Boolean!): [Event!]! @deprecated
  durationText: String
  isOrganizer: Boolean!
  updatedAt: Time!
  inviteMessageInfo: InviteMessageInfo
  inviteMessageAttaches: [InviteMessageAttach!]
  source: EventSource!
  color: ColorToken!
  customProps: CustomProps
  note: Note
  hasConfrooms: Boolean!
  isDescriptionHTML: Boolean!
  componentType: ComponentType!
}

type EventAttendee {
  email: String!
  name: String
  user: PublicUser!
  role: AttendeeRole!
  status: AttendeeStatus!
  isOrganizer: Boolean!
  avatar: String!
  mailToLink: String!
}

type EventAttendeesConnection {
  pageInfo: AttendeePageInfo!
  edges: [EventAttendeesEdge!]!
}

type EventAttendeesEdge {
  node: EventAttendee!
  cursor: Cursor!
}

type EventConnection {
  pageInfo: EventPageInfo!
  edges: [EventEdge!]!
}

type EventEdge {
  node: Event!
  cursor: Cursor!
}

type EventInbox {
  hasEvents: Boolean!
  connection(first: Int, after: Cursor): EventConnection!
}

type EventPageInfo {
  hasNextPage: Boolean!
  hasPreviousPage: Boolean!
}

type ForceSyncCalendarOutput {
  calendar: UID!
}

type Freebusy {
  user: String!
  freebusy: [Interval!]!
  tentative: [Interval!]!
}

type Geo {
  latitude: Coordinate!
  longitude: Coordinate!
}

type Holiday {
  kind: HolidayKind!
  date: Date!
}

type Inbox {
  events: EventInbox!
}

type Interval {
  from: Time!
  to: Time!
}

type IntranetProps {
  subtype: String
}

type InviteMessageAttach {
  path: String!
  folderID: ID!
  name: String!
}

type InviteMessageInfo {
  uidl: String!
  folderID: ID!
  threadID: ID!
  subject: String!
  from: String!
}

type Location {
  description: String
  confrooms: [String!] @deprecated
  geo: Geo
}

type MLData {
  type: String
  subtype: String
  address: String
  objectName: String
  departure: MLLocation
  arrival: MLLocation
  transferNumber: String
  orderURL: String
  shop: String
  price: MLPriceInfo
  customAction: CustomAction
  localTime: MLLocalTime
  eventName: String
}

type MLLocalTime {
  from: Time
  to: Time
}

type MLLocation {
  city: String
  station: String
  address: String
}

type MLPriceInfo {
  amount: Int
  currency: String
}

type Note {
  uid: UID!
}

type PublicCalendar {
  uid: ID!
  title: String!
  description: String!
  color: Color!
  sortWeight: Int!
  image: String
  catalogPath: String!
  alternativePaths: [String!]
}

type PublicEvent {
  uid: ID!
  from: Time!
  to: Time!
  fullDay: Boolean!
  calendar: PublicEventCalendar!
  recurrenceID: Time
}

type PublicEventCalendar {
  uid: ID!
}

type PublicUser {
  email: String!
  name: String
}

type Recurrence {
  freq: RecurrenceFreq!
  interval: Int
  weekdays: [RecurrenceWeekDay!]
  monthdays: [Int!]
  months: [Int!]
  count: Int
  until: Time
  text: String
  exdates: [Time!]
}

type RecurrenceWeekDay {
  day: WeekDayName!
  offset: Int
}

type Reminder {
  type: ReminderType!
  interval: Seconds!
}

type SharingToken {
  token: String
  access: AccessInput
}

type Stats {
  eventCount: Int!
  eventTime: Seconds!
  callTime: Seconds!
  participantCount: Int!
  mlEventCount: Int!
  deliveryCount: Int!
  transferCount: Int!
  activityCount: Int!
  maxDeliveriesFromShop: Int!
  shopsWithMaxDeliveries: [String!]!
}

type SuggestEventTime {
  from: Time!
  to: Time!
  author: PublicUser!
  comment: String
}

type TimezoneInfo {
  name: Timezone!
  offset: Int!
  regionID: Int!
}

type User {
  email: String!
  name: String!
  workingDays: [WeekDayName!]!
  workingTime: WorkingTime!
  timezone: TimezoneInfo!
  tutorial: TutorialState!
  emailRemindersEnabled: Boolean
  notifications: EmailNotificationsSettings
  features: [String!]!
  options: UserOptions!
  defaultCalendar: UID!
}

type UserOptions {
  isBiz: Boolean!
  hasZuntalAccount: Boolean!
}

type UserStats {
  email: String!
  year: Int!
  data: Stats!
}

type WorkingTime {
  from: DayTime!
  to: DayTime!
}

input AMPReact {
  status: ReactionStatus!
}

input AppendAttendeeInput {
  attendee: AttendeeInput!
}

input AppendConfroomInput {
  confroom: ConfroomInput!
}

input AttachInput {
  url: URL
  shareID: String
  filename: String!
  size: Int!
  thumb: String
  isFolder: Boolean
}

input AttendeeInput {
  email: String!
  role: AttendeeRole!
}

input CalendarAttendeeInput {
  email: String!
  access: AccessInput!
}

input CalendarHiddenModelInput {
  uid: String!
  status: CalendarHiddenStatusInput!
}

input CalendarHiddenStatusInput {
  mobile: Boolean
  web: Boolean
  webWidget: Boolean
}

input CalendarInput {
  uid: UID!
  title: String!
  description: String!
  color: Color
  freebusyEnabled: Boolean = true
  shareReminders: Boolean = false
  attendees: [CalendarAttendeeInput!]
  reminders: [ReminderInput!]!
  sortWeight: Int!
  calendarType: CalendarType = PERSONAL
}

input CalendarSyncInput {
  URL: URL!
}

input CallLinkInput {
  userEmail: String
  eventTitle: String
  type: String
}

input ComplaintEventSpamInput {
  uid: UID!
  calendar: UID!
}

input ConfroomInput {
  title: String!
  email: String!
  role: ConfroomRole
}

input CustomPropsInput {
  intranet: IntranetPropsInput
}

input DeleteAttendeeInput {
  attendee: String!
}

input DeleteConfroomInput {
  confroom: String!
}

input DeleteEventInput {
  uid: UID!
  recurrenceID: Time
  recurrenceRange: RecurrenceRange
  calendar: UID!
  comment: String
}

input EmailNotificationsSettingsInput {
  changeNotificationsEnabled: Boolean
  acceptedNotificationsEnabled: Boolean
  declinedNotificationsEnabled: Boolean
  tentativeNotificationsEnabled: Boolean
}

input EventInput {
  uid: UID!
  title: String!
  from: Time!
  to: Time!
  fullDay: Boolean = false
  description: String!
  descType: DescType
  location: LocationInput
  calendar: UID
  attendees: [AttendeeInput!]
  reminders: [ReminderInput!]
  attendeesCanInvite: Boolean = true
  timeReserved: Boolean = true
  recurrence: RecurrenceInput
  call: URL
  chat: String
  attaches: [AttachInput!]
  payload: String
  source: EventSource = WEB
  exdates: [Time!]
  color: ColorToken
  note: NoteInput
  specProject: String
  customProps: CustomPropsInput
  confrooms: [String!]
}

input EventURI {
  uid: UID!
  calendar: UID!
  recurrenceID: Time
}

input ForceSyncCalendarInput {
  calendar: UID!
}

input GeoInput {
  latitude: Coordinate!
  longitude: Coordinate!
}

input IntranetPropsInput {
  subtype: String
}

input LocationInput {
  description: String
  confrooms: [String!]
  geo: GeoInput
}

input MoveEventToCalendarInput {
  uid: UID!
  recurrenceID: Time
  oldCalendar: UID!
  newCalendar: UID!
}

input NoteInput {
  uid: UID
}

input ReactCalendarWithStatusInput {
  uid: UID!
  status: CalendarReactionStatus!
}

input ReactCommentedEventInput {
  uid: UID!
  calendar: UID!
  comment: String
  recurrenceID: Time
}

input ReactEventInput {
  uid: UID!
  calendar: UID!
  recurrenceID: Time
}

input ReactEventWithStatusInput {
  uid: UID!
  calendar: UID!
  recurrenceID: Time
  status: ReactionStatus!
  comment: String
  recurrenceRange: RecurrenceRangeShort
  setDefaultReminders: Boolean = true
}

input RecurrenceInput {
  freq: RecurrenceFreq!
  interval: Int = 1
  weekdays: [RecurrenceWeekDayInput!]
  monthdays: [Int!]
  months: [Int!]
  count: Int
  until: Time
}

input RecurrenceWeekDayInput {
  day: WeekDayName!
  offset: Int
}

input ReInviteAttendeeInput {
  attendee: ReInviteInput!
}

input ReInviteInput {
  email: String!
}

input ReminderInput {
  type: ReminderType!
  interval: Seconds!
}

input SetLocation {
  location: LocationInput
}

input SetURL {
  url: URL
}

input SharingTokenInput {
  token: String!
  access: AccessInput!
}

input SuggestEventTimeInput {
  from: Time!
  to: Time!
  comment: String
}

input UpdateCalendarInput {
  title: String
  description: String
  color: Color
  freebusyEnabled: Boolean
  shareReminders: Boolean
  receiveSharedReminders: Boolean
  reminders: [ReminderInput!]
  sortWeight: Int
  sharingToken: SharingTokenInput
}

input UpdateEventColorInput {
  eventURI: EventURI!
  color: ColorToken!
}

input UpdateEventInput {
  title: String
  from: Time
  to: Time
  fullDay: Boolean
  description: String
  descType: DescType
  location: SetLocation
  timeReserved: Boolean
  call: SetURL
  chat: String
  attaches: [AttachInput!]
  comment: String
  payload: String
  attendeesCanInvite: Boolean
  note: NoteInput
  confrooms: [String!]
}

input UpdateEventRecurrenceInput {
  recurrence: RecurrenceInput
}

input UpdateRemindersInput {
  event: UID!
  recurrenceID: Time
  calendar: UID!
  reminders: [ReminderInput!]!
}

input UserUpdateInput {
  workingDays: [WeekDayName!]
  workingTime: WorkingTimeInput
  timezone: Timezone
  emailRemindersEnabled: Boolean
  notifications: EmailNotificationsSettingsInput
  regionID: Int
  tutorial: TutorialState
  defaultCalendar: UID
}

input WorkingTimeInput {
  from: DayTime!
  to: DayTime!
}

type Query {
  noop: Boolean
  calendars(onlyAccepted: Boolean = true): [Calendar!]!
  publicCalendars(extendedList: Boolean = false): [PublicCalendar!]!
  calendar(uid: UID!): Calendar!
  checkValidityForExternalCalendarURL(url: String!): Boolean!
  calendarInfoForAttendeeByToken(token: String!): CalendarInfoForAttendee!
  clickerLinks(links: [String!]!): [ClickerLink!]!
  clickerLinksMobile(links: [String!]!): [ClickerLink!]!
  event(eventUID: UID!, calendarUID: UID!, recurrentID: Time, descType: String): Event
  eventsByURIs(uris: [EventURI!]!): [Event!]!
  eventInAnyCalendar(eventUID: UID!, recurrenceID: Time): Event
  ampEvent(recurrenceID: Time): Event
  events(
    from: Time!
    to: Time!
    calendars: [UID!]
    buildVirtual: Boolean = false
    updatedAt: Time
    showDeclined: Boolean = false
    first: Int = 50000
    descType: String
    fallbackDefaultCalendar: Boolean = false
  ): [Event!]!
  eventsBySearch(
    from: Time!
    to: Time!
    calendars: [UID!]
    pattern: String!
    limit: Int
    offset: Int
    descType: String
  ): [Event!]!
  inbox: Inbox!
  intersectingEvents(onlyTimeReserved: Boolean!, events: [EventURI!]!): [[Event!]!]!
  seriesByRRule(recurrence: RecurrenceInput!, start: Time!, end: Time!): [Time!]
  seriesByEvent(eventUID: UID!, calendarUID: UID!, start: Time!, end: Time!): [Interval!]
  freebusy(
    from: Time!
    to: Time!
    forUsers: [String!]!
    excludeUID: UID
    excludeRecurrenceDate: Time
  ): [Freebusy!]!
  freebusySingle(
    from: Time!
    to: Time!
    forUser: String!
    excludeUID: UID
    excludeRecurrenceDate: Time
  ): Freebusy!
  confroomBusyness(from: Time!, to: Time!, confroomUID: UID!, excludeEventUID: UID): [Interval!]!
  congratulation(name: String!, length: String!, userContext: String!, holiday: String!): String!
  holidays(from: Date!, to: Date!): [Holiday!]!
  loadtest: [Event!]!
  publicEvents(from: Time!, to: Time!, token: String!): [PublicEvent!]!
  publicUser(token: String!): PublicUser!
  user: User
  userYearStats(year: Int!): UserStats!
}

type Mutation {
  noop: Boolean
  appendAttendee(
    uri: EventURI!
    input: AppendAttendeeInput!
    recurrenceRange: RecurrenceRange = ALL
  ): [Attendee!]!
  deleteAttendee(
    uri: EventURI!
    input: DeleteAttendeeInput!
    recurrenceRange: RecurrenceRange = ALL
  ): [Attendee!]!
  reInviteAttendee(
    uri: EventURI!
    input: ReInviteAttendeeInput!
    recurrenceRange: RecurrenceRange = ALL
  ): [Attendee!]!
  updateAttendee(uri: EventURI!, input: AttendeeInput!, recurrenceRange: RecurrenceRange = ALL): [Attendee!]!
  changeOrganizer(uri: EventURI!, user: String!): Attendee
  createCalendar(calendar: CalendarInput!): Calendar!
  createSyncedCalendar(sync: CalendarSyncInput!, calendar: CalendarInput!): Calendar!
  forceSyncCalendar(calendar: ForceSyncCalendarInput!): ForceSyncCalendarOutput!
  updateCalendar(uid: UID!, calendar: UpdateCalendarInput!): Calendar
  deleteCalendar(uid: String!): Boolean
  appendCalendarAttendee(uid: UID!, attendee: CalendarAttendeeInput!): [CalendarAttendee!]
  forceAppendCalendarAttendee(uid: UID!, attendee: CalendarAttendeeInput!): [CalendarAttendee!]
  deleteCalendarAttendee(uid: UID!, attendee: String!): [CalendarAttendee!]
  changeCalendarAttendee(uid: UID!, attendee: CalendarAttendeeInput!): [CalendarAttendee!]
  subscribeToPublicCalendar(uid: String!): Calendar!
  reactCalendar(input: ReactCalendarWithStatusInput!): Calendar
  createPublicToken(uid: UID!): CreatePublicTokenOutput!
  deletePublicToken(uid: UID!): Boolean!
  appendCalendarAttendeeByToken(token: String!): AppendToCalendarByTokenOutput!
  calendarsHideStatus(input: [CalendarHiddenModelInput!]): Boolean!
  appendConfroom(
    uri: EventURI!
    input: AppendConfroomInput!
    recurrenceRange: RecurrenceRange = ALL
  ): [Confroom!]!
  deleteConfroom(
    uri: EventURI!
    input: DeleteConfroomInput!
    recurrenceRange: RecurrenceRange = ALL
  ): [Confroom!]!
  createEvent(event: EventInput!): Event
  updateEvent(uri: EventURI!, recurrenceRange: RecurrenceRange, event: UpdateEventInput!): Event
  moveEventToCalendar(input: MoveEventToCalendarInput!): Event
  deleteEvent(event: DeleteEventInput!): DeletedEvent
  updateEventRecurrence(uri: EventURI!, input: UpdateEventRecurrenceInput!): Event
  complaintSpam(input: ComplaintEventSpamInput!): ComplaintEventSpamPayload
  createOverride(uri: EventURI!): Event
  splitFromFollowing(uri: EventURI!, newUID: UID!): Event
  reactEvent(input: ReactEventWithStatusInput!): Event
  reactAMPEvent(input: AMPReact!): Event
  createCallLink(input: CallLinkInput!): CallLink
  updateColor(input: UpdateEventColorInput!): ColorToken
  updateReminders(input: UpdateRemindersInput!): [Reminder]
  createSuggestEventTime(uri: EventURI!, input: SuggestEventTimeInput!): SuggestEventTime!
  createUser: User!
  updateUser(update: UserUpdateInput!): User!
  deleteUser: String!
}
`;
