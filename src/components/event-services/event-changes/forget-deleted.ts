import type { ApolloClient } from '@apollo/client/core';
import { removeCachedEvents } from '@/client/graphql';
import type { DeleteEventInput } from '@/client/graphql/documents';
import { endAnswerToast, endChanges, endFailedDeletion, getReach } from '@/ui/changes';
import { isOneOf } from './is-one-of';

/** The answers that would take it off the screens may not come for long. */
export function forgetDeleted({ cache }: ApolloClient<object>, deleted: DeleteEventInput): void {
  endChanges(getReach(deleted, deleted.recurrenceRange));
  endFailedDeletion(deleted.uid);
  endAnswerToast(deleted.uid);
  removeCachedEvents(cache, isOneOf(deleted));
}
