import { ssrFeatureAccessor } from '@/config';
import { buildCalendar, buildCalendarsListQuery, buildCalendarsQuery } from './calendar-documents.generated';

const parts = { CalendarPublicAccessToken: ssrFeatureAccessor('SHARING_CALENDAR_WITH_NO_AUTH_ENABLED') };

export const Calendar = /* @__PURE__ */ buildCalendar(parts);
/** All calendars, those not accepted yet among them, as lists show them. */
export const CalendarsListQuery = /* @__PURE__ */ buildCalendarsListQuery(parts);
/** The same with all details. */
export const CalendarsQuery = /* @__PURE__ */ buildCalendarsQuery(parts);
