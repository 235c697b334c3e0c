import { gql } from '@apollo/client/core';
import type { SentChange } from '@/client/graphql';
import type { EventClient } from '@/client/models';
import { toUpdateOperation, type UpdateEventRequest } from '@/components/event-services';
import type { EventEdit, OpenEvent, SaveChoice } from '@/components/form-model';
import { RecurrenceRange } from '@/config';
import { markOfflineOnly } from '@/offline/backend/operations';
import { selectUserTimezone } from '@/ui/state';
import { toRequest } from './send-update';

/** Answers at once, or not at all. */
const toDeviceClient = (client: EventClient): EventClient => ({
  query: (options) =>
    client.query({ ...options, variables: Object.assign({}, options.variables, markOfflineOnly()) }),
});

/** Gives all that a save is to bring, as it would go out if nobody could be asked what others have changed. */
export function describeSave(
  client: EventClient,
  openEvent: OpenEvent,
  choice: SaveChoice,
  saveId: string,
  edit: EventEdit,
): SentChange | Promise<SentChange> {
  const range = choice.recurrenceRange ?? openEvent.unanswered?.recurrenceRange;
  // What was split off is a series of its own now, all of which is meant.
  const isSplitOff = range === RecurrenceRange.FOLLOWING && openEvent.splitUid === edit.seen.uid;
  const recurrenceRange = isSplitOff ? RecurrenceRange.ALL : range;
  const request = toRequest(toDeviceClient(client), { ...edit, recurrenceRange, saveId });
  return request instanceof Promise ? request.then(toChange) : toChange(request);
}

function toChange(request: UpdateEventRequest): SentChange {
  const { text, variables } = toUpdateOperation(request, selectUserTimezone());
  return { mutation: gql(text), variables };
}
