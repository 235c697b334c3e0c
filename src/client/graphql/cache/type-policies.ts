import type {
  FieldFunctionOptions,
  FieldPolicy,
  Reference,
  StoreObject,
  TypePolicies,
  TypePolicy,
} from '@apollo/client/core';
import { relayStylePagination } from '@apollo/client/utilities';
import { mapValues } from 'es-toolkit';
import { CalendarType } from '@/config';
import { ML_CALENDAR_TITLE } from '@/config/constants';
import { getEventTitle } from '@/ui/text';
import type { CalendarsQueryAnswer, FetchEventsAnswer } from '../documents';
import { getEventCacheId } from './event-cache-id';
import { createEventsTypePolicy } from './events-type-policy';
import { readWhole, wholeFields } from './whole-values';

type Arguments = NonNullable<FieldFunctionOptions['args']>;

/** Finds what another query has brought already, such as an event of a list that is opened by itself. */
function createLookup(getObject: (args: Arguments) => StoreObject): FieldPolicy<Reference | null> {
  return {
    read(stored, { args, canRead, toReference }) {
      if (stored && canRead(stored)) return stored;
      const known = args ? toReference(getObject(args)) : undefined;
      // "There is none" stands until the cache knows better.
      return stored === null && !canRead(known) ? null : known;
    },
  };
}

const identifyEvent: TypePolicy['keyFields'] = (_event, { readField }) => {
  const calendar = readField<Reference>('calendar');
  return getEventCacheId({
    uid: readField<string>('uid'),
    recurrenceID: readField<string>('recurrenceID'),
    calendar: calendar && { uid: readField<string>('uid', calendar) },
  });
};

/** What stands for the parts of an answer that a setting adds, and for others that are asked for since a later version. */
type AddedParts<T> = Partial<T> & {
  [Name in keyof T as object extends Pick<T, Name> ? Name : never]-?: T[Name];
};

/** A copy from before the setting, or from an older version, lacks them, and must show without a network all the same. */
const addedToEvent: AddedParts<FetchEventsAnswer['events'][number]> = {
  note: null,
  suggestsEventTime: [],
  hasConfrooms: false,
  confrooms: [],
  descType: null,
};
const addedToCalendar: AddedParts<CalendarsQueryAnswer['calendars'][number]> = { publicAccessToken: null };

function readAdded(parts: object): Record<string, FieldPolicy> {
  return mapValues(parts, (missing) => ({ read: (stored = missing) => stored }));
}

const eventTitle: FieldPolicy<string> = { read: (title) => getEventTitle(title) };

export function createTypePolicies(): TypePolicies {
  return {
    Query: {
      fields: {
        event: createLookup(({ eventUID, recurrentID, calendarUID }) => ({
          __typename: 'Event',
          uid: eventUID,
          recurrenceID: recurrentID,
          calendar: { __typename: 'Calendar', uid: calendarUID },
        })),
        events: createEventsTypePolicy(),
        user: { merge: true },
        calendar: createLookup(({ uid }) => ({ __typename: 'Calendar', uid })),
        // Not by the token, which opens the calendar to anybody: saved logs may hold the cache.
        publicEvents: { keyArgs: ['from', 'to'] },
      },
    },
    Event: {
      keyFields: identifyEvent,
      fields: {
        title: eventTitle,
        ...readAdded(addedToEvent),
        ...Object.fromEntries(wholeFields.map((name) => [name, readWhole()])),
        attendeesConnection: readWhole(relayStylePagination()),
        location: readWhole({ merge: true }),
      },
    },
    Calendar: {
      keyFields: ['uid'],
      fields: {
        ...readAdded(addedToCalendar),
        // Some queries ask for a part of it.
        sharingToken: { merge: true },
        title: {
          read: (title, { readField }) =>
            (readField('type') === CalendarType.ML && ML_CALENDAR_TITLE) || title,
        },
        type: {
          read: (type, { readField }) => (readField('isMLCostil') === true ? CalendarType.ML : type),
        },
      },
    },
    PublicCalendar: { keyFields: ['uid'] },
    PublicEvent: { keyFields: identifyEvent, fields: { title: eventTitle } },
  };
}
