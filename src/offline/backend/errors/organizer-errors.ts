/*
 * Errors for a refused change of organizer. Those about the proposed person carry type "invalid"
 * and that person's email; the one about who is asking has a message alone.
 */
import { GraphQLError } from 'graphql';

export class OnlyOrganizerError extends GraphQLError {
  constructor() {
    super('only organizer can change organizer');
  }
}

/**
 * `reason.email` holds the address itself, not the word "invalid", so a client can tell which
 * person was turned down.
 */
function refuse(email: string) {
  return { extensions: { type: 'invalid', reason: { email } } };
}

export class OrganizerNotAttendeeError extends GraphQLError {
  constructor(email: string) {
    super('new organizer is not presented in attendees list', refuse(email));
  }
}

export class OrganizerRoleError extends GraphQLError {
  constructor(email: string) {
    super('new organizer role must be "REQUIRED"', refuse(email));
  }
}

export class OrganizerStatusError extends GraphQLError {
  constructor(email: string) {
    super('new organizer status must be "ACCEPTED"', refuse(email));
  }
}
