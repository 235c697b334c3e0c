import { type DocumentNode, gql } from '@apollo/client/core';
import { toStringLiteral } from '../graphql-literals';

/** Subscribes to and removes public calendars, and sets the tutorial's state to the variable `tutorial`. */
export function buildPublicCalendarsBatch(
  subscribedUids: readonly string[] = [],
  removedUids: readonly string[] = [],
): DocumentNode {
  const write = (field: string, uids: readonly string[], selection = '') =>
    uids
      .map((uid, index) => `${field}${index}: ${field}(uid: ${toStringLiteral(uid)})${selection}`)
      .join(', ');
  return gql(`mutation TutorialUpdate($tutorial: TutorialState) {
  ${write('subscribeToPublicCalendar', subscribedUids, ' { uid title }')}
  ${write('deleteCalendar', removedUids)}
  updateUser(update: { tutorial: $tutorial }) { tutorial }
}`);
}
