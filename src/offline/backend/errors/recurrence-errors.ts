/*
 * Errors for operations that do not fit an event's place in a series, and for a refused move to a
 * calendar. Some add extensions of type "invalid"; the others have only their message.
 */
import { GraphQLError } from 'graphql';
import type { RecurrenceRange } from '../api/enums';

/**
 * Shared by the errors for a wrong and for an absent id: the client marks the same field, and only
 * the message differs.
 */
const INVALID_RECURRENCE_ID = {
  extensions: { type: 'invalid', reason: { event_recurrence_id: 'invalid' } },
};

export class InvalidRecurrenceIdError extends GraphQLError {
  constructor() {
    super('invalid recurrenceID', INVALID_RECURRENCE_ID);
  }
}

export class RecurrenceIdRequiredError extends GraphQLError {
  constructor(action: 'create override' | 'split event chain') {
    super(`can't ${action} when recurrenceID is not defined`, INVALID_RECURRENCE_ID);
  }
}

export class NonRecurrentEventError extends GraphQLError {
  constructor(action: 'split') {
    super(`can't ${action} non recurrent event`);
  }
}

/**
 * The reason holds the range that was asked for.
 */
export class MasterUpdateAsSingleError extends GraphQLError {
  constructor(recurrenceRange: RecurrenceRange) {
    super('cannot update master recurrence event as alone event', {
      extensions: { type: 'invalid', reason: { recurrenceRange } },
    });
  }
}

export class MoveEventToCalendarError extends GraphQLError {
  constructor() {
    super('cannot move event to calendar');
  }
}
