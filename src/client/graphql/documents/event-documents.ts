import { DescType } from '@/config';
import {
  ALTERNATIVE_EVENT_TIME_SUGGESTIONS_ENABLED,
  CONFROOMS_CALENDAR_FORM_ENABLED,
  EVENT_NOTE_READ_ENABLED,
  FORMATTED_EVENT_DESCRIPTION_ENABLED,
} from '@/config/constants';
import {
  buildCreateEvent,
  buildFetchEvent,
  buildFetchEvents,
  buildFetchEventsLite,
} from './event-documents.generated';

/** What the settings add to the full selection of an event. */
export const eventParts = {
  EventNote: EVENT_NOTE_READ_ENABLED,
  EventTimeSuggests: ALTERNATIVE_EVENT_TIME_SUGGESTIONS_ENABLED,
  EventConfrooms: CONFROOMS_CALENDAR_FORM_ENABLED,
  // Without it nobody could tell a text about "<br>" from one with a line break.
  EventDescType: true,
  /** The variable, which callers fill with `descriptionFormat`. */
  descType: FORMATTED_EVENT_DESCRIPTION_ENABLED,
};

/**
 * The format in which the page gets descriptions. It belongs to the variables of every query below: where
 * descriptions are formatted, the server refuses a query that does not name the format.
 */
export const descriptionFormat = FORMATTED_EVENT_DESCRIPTION_ENABLED ? { descType: DescType.HTML } : {};

/** Goes with every description that is written here. A plain text that counts as HTML loses what stands after "<". */
export const writtenFormat = {
  descType: FORMATTED_EVENT_DESCRIPTION_ENABLED ? DescType.HTML : DescType.TEXT,
};

/** Gives all that the views draw: the network may be gone before they have asked for it. */
export const CreateEvent = /* @__PURE__ */ buildCreateEvent(eventParts);
export const FetchEvent = /* @__PURE__ */ buildFetchEvent(eventParts);
/** What every view, the prefetch at start and the offline sync ask for. */
export const FetchEvents = /* @__PURE__ */ buildFetchEvents(eventParts);
/** Enough for a dot on a day. */
export const FetchEventsLite = /* @__PURE__ */ buildFetchEventsLite(eventParts);
