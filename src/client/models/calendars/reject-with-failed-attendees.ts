/*
 * Makes a partly failed save of attendees reach its caller as an error. `update` and `create`
 * first take what was sent, then give a function for the answer; both leave the outcome to
 * `settle` and differ in how they find the failed ones.
 */
import { ApolloError, type FetchResult } from '@apollo/client/core';
import { isAttendeeNotFound } from '../errors/calendar-errors';
import { type FailedAttendee, PARTIAL_UPDATE_OF_ATTENDEES } from '../errors/failed-attendees';
import { ADD_ATTENDEE_ALIAS, type CalendarAccessEntry } from './calendar-attendee-mutations';

type Result<D> = Pick<FetchResult<D>, 'data' | 'errors'>;

interface CreateAnswer {
  createCalendar?: { attendees: readonly { user: { email: string } }[] } | null;
}

interface CreateInput {
  attendees?: readonly FailedAttendee[] | null;
}

/** Turns an answer with errors into a rejection whose `extraInfo.failedToAdd` names those who were not added. */
export const rejectWithFailedAttendees = {
  update:
    (attendeesToAdd: readonly CalendarAccessEntry[]) =>
    <R extends Result<unknown>>(result: R): Promise<R> =>
      settle(result, (error) => {
        if (!isAttendeeNotFound(error)) return undefined;
        return error.graphQLErrors.filter(isAttendeeNotFound).flatMap(({ path }) => {
          // The alias is followed by the position in `attendeesToAdd`, so a 2 there means the
          // third. An error without a path gives NaN, finds nobody and adds nothing.
          const position = Number(String(path?.[0]).replace(ADD_ATTENDEE_ALIAS, ''));
          return attendeesToAdd[position]?.user ?? [];
        });
      }),

  create:
    ({ attendees }: CreateInput) =>
    <R extends Result<CreateAnswer>>(result: R): Promise<R> =>
      settle(result, (error) => {
        if (error.message !== PARTIAL_UPDATE_OF_ATTENDEES) return undefined;
        // Sent a, b and c, got back a and c: b has failed. Without data the set is empty, so
        // whoever was sent counts as failed.
        const added = new Set(result.data?.createCalendar?.attendees.map(({ user }) => user.email));
        return (
          attendees?.filter(({ email }) => !added.has(email)).map(({ email, name }) => ({ email, name })) ??
          []
        );
      }),
};

async function settle<R extends Result<unknown>>(
  result: R,
  findFailed: (error: ApolloError) => FailedAttendee[] | undefined,
): Promise<R> {
  if (!result.errors?.length) return result;
  const error = new ApolloError({ graphQLErrors: result.errors });
  const failedToAdd = findFailed(error);
  // An empty list is still set; undefined, for an error of another kind, leaves `extraInfo` alone.
  if (failedToAdd) error.extraInfo = { failedToAdd };
  throw error;
}
