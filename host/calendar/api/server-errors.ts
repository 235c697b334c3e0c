import { GraphQLError } from 'graphql';
import {
  CalendarNotFoundError,
  EventNotFoundError,
  OnlyOrganizerError,
  OrganizerNotAttendeeError,
  OrganizerRoleError,
  OrganizerStatusError,
  UserNotExistError,
} from '@/offline/backend';

/** A refusal with the type by which callers tell whether to try again. */
export function refuse(message: string, type: string): GraphQLError {
  return new GraphQLError(message, { extensions: { type } });
}

/** The server words some refusals in its own way, and the screens look for exactly these texts. */
function toRefusal(error: Error): GraphQLError | undefined {
  if (error instanceof EventNotFoundError) {
    const { values } = error.extensions as { values?: { event?: string } };
    return refuse(`event was not found by value ${values?.event ?? ''}`, 'not_found');
  }
  if (error instanceof CalendarNotFoundError) return refuse('no_access', 'forbidden');
  if (error instanceof UserNotExistError) return refuse('user not exists', 'user_not_exists');
  if (error instanceof OnlyOrganizerError)
    return refuse('forbidden due to no_edit_access_to_event', 'forbidden');
  if (error instanceof OrganizerNotAttendeeError) {
    return refuse('forbidden due to external_attendee_can_not_become_organizer', 'forbidden');
  }
  if (error instanceof OrganizerStatusError || error instanceof OrganizerRoleError) {
    return refuse('forbidden due to attendee_can_not_become_organizer', 'forbidden');
  }
  return undefined;
}

/** What the answer says of an error that a field ended with. */
export function toServerError(error: GraphQLError): GraphQLError {
  const cause = error.originalError;
  const refusal = cause && toRefusal(cause);
  const isExpected = !cause || cause instanceof GraphQLError;
  if (!isExpected) console.error(cause);
  const { message, extensions } = refusal ?? error;
  return new GraphQLError(message, {
    nodes: error.nodes,
    path: error.path,
    extensions: { type: isExpected ? 'invalid' : 'internal', ...extensions },
  });
}
