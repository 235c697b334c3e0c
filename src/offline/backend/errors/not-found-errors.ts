/*
 * Errors for a missing event, calendar or user, and for refused write access. The event and
 * calendar errors share message and type, so a client can tell them apart only by the keys in
 * `values`, if there are any.
 */
import { GraphQLError } from 'graphql';
import { toIsoUtcSeconds } from '../dates/zoned-dates';
import type { EventUri } from '../events/event-uri';

export class EventNotFoundError extends GraphQLError {
  constructor(uri?: EventUri) {
    // Without a uri this stays undefined, and the extensions then have no `values` member at all.
    // A single event or a whole series is named without a `recurrenceID`.
    const values = uri && {
      event: uri.eventUID,
      calendar: uri.calendarUID,
      ...(uri.recurrenceID ? { recurrenceID: toIsoUtcSeconds(uri.recurrenceID) } : {}),
    };
    super('not_found', { extensions: { type: 'not_found', ...(values && { values }) } });
  }
}

export class CalendarNotFoundError extends GraphQLError {
  constructor(values?: { event?: string; calendar?: string }) {
    super('not_found', { extensions: { type: 'not_found', ...(values && { values }) } });
  }
}

export class NoWriteAccessError extends GraphQLError {
  constructor() {
    super('forbidden due to no write access to event', { extensions: { type: 'forbidden' } });
  }
}

export class UserNotExistError extends GraphQLError {
  constructor() {
    super('user doenst exist');
  }
}
