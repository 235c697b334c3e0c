import {
  ALTERNATIVE_EVENT_TIME_SUGGESTIONS_ENABLED,
  CONFROOMS_CALENDAR_FORM_ENABLED,
  EVENT_NOTE_READ_ENABLED,
  FORMATTED_EVENT_DESCRIPTION_ENABLED,
} from '@/config/constants';
import { buildFetchEvent, buildFetchEvents, buildFetchEventsLite } from './event-documents.generated';

/** What the settings add to the full selection of an event. */
export const eventParts = {
  EventNote: EVENT_NOTE_READ_ENABLED,
  EventTimeSuggests: ALTERNATIVE_EVENT_TIME_SUGGESTIONS_ENABLED,
  EventConfrooms: CONFROOMS_CALENDAR_FORM_ENABLED,
  EventDescType: FORMATTED_EVENT_DESCRIPTION_ENABLED,
  /** The variable; with it on, callers have to say which format they want. */
  descType: FORMATTED_EVENT_DESCRIPTION_ENABLED,
};

export const FetchEvent = /* @__PURE__ */ buildFetchEvent(eventParts);
/** What every view, the prefetch at start and the offline sync ask for. */
export const FetchEvents = /* @__PURE__ */ buildFetchEvents(eventParts);
/** Enough for a dot on a day. */
export const FetchEventsLite = /* @__PURE__ */ buildFetchEventsLite(eventParts);
