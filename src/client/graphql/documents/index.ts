export { Calendar, CalendarsListQuery, CalendarsQuery } from './calendar-documents';
export {
  type CalendarAnswer,
  type CalendarInput,
  type CalendarsListQueryAnswer,
  type CalendarsQueryAnswer,
  CreateCalendar,
  DeleteCalendar,
  UpdateCalendar,
  type UpdateCalendarInput,
} from './calendar-documents.generated';
export {
  Contacts,
  type ContactsAnswer,
  OlmexContactsGet,
  type OlmexContactsGetAnswer,
  OlmexContactsSeachMutation,
  type OlmexContactsSeachMutationAnswer,
  SmartSuggestsMutation,
  type SmartSuggestsMutationAnswer,
} from './contact-documents.generated';
export { descriptionFormat, eventParts, FetchEvent, FetchEvents, FetchEventsLite } from './event-documents';
export {
  AppendAttendee,
  ChangeOrganizer,
  type ComplaintEventSpamInput,
  ComplaintSpam,
  CreateEvent,
  type CreateEventAnswer,
  DeleteEvent,
  type DeleteEventInput,
  type EventInput,
  type EventURI,
  FetchAttendeesEvent,
  type FetchAttendeesEventAnswer,
  type FetchEventAnswer,
  type FetchEventsAnswer,
  type FetchEventsLiteAnswer,
  type FetchEventsVariables,
  ReInviteAttendee,
  type UpdateEventInput,
  UpdateEventNote,
  UpdateReminders,
  type UpdateRemindersInput,
} from './event-documents.generated';
export {
  AmpEvent,
  type AmpEventAnswer,
  CreateSuggestEventTime,
  FreebusyQuery,
  type FreebusyQueryAnswer,
  HolidaysQuery,
  type HolidaysQueryAnswer,
  ReactEvent,
  type ReactEventWithStatusInput,
  type SuggestEventTimeInput,
} from './scheduling-documents.generated';
export {
  CreateUser,
  type CreateUserAnswer,
  UserQuery,
  type UserQueryAnswer,
} from './user-documents.generated';
