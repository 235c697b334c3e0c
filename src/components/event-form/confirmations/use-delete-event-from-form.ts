import { type ApolloClient, useApolloClient } from '@apollo/client';
import { useRef } from 'react';
import type { DeleteEventInput } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { type CalendarEvent, fetchNewestEvent } from '@/client/models';
import { selectIsOffline } from '@/client/network';
import { isOwnEvent, useDeleteEvent, withdrawEvent } from '@/components/event-services';
import { followSeries, type OpenEvent } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import { RecurrenceRange } from '@/config';
import { withTimeout } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { useLatestCallback } from '@/foundation/state/react';
import { useVisit } from '@/navigation';
import { useDeleteEventConfirmation } from './use-delete-event-confirmation';

type Range = DeleteEventInput['recurrenceRange'];

/** Lets an event that was refused follow others who have moved it. False when it is gone; rejects when neither is why. */
export type FollowEvent = (
  client: ApolloClient<object>,
  openEvent: OpenEvent,
  range: Range,
  refusal: unknown,
) => Promise<boolean>;

interface DeleteFromFormOptions {
  event: Pick<CalendarEvent, 'title' | 'recurrenceID' | 'access' | 'isOrganizer'>;
  /** Not called any more once another page is on the screen. */
  onSuccess?: () => void;
  onError?: (error: unknown) => void;
  follow?: FollowEvent;
}

const PATIENCE_MS = 10_000;

const stay: FollowEvent = (_client, _openEvent, _range, refusal) => Promise.reject(refusal);

/**
 * Lets the form know where the server has the event now. A slow save from another page may have moved it only just. Others
 * may have done so, too, and the server would take a time that the series has no longer for one deleted before.
 */
async function locateEvent(
  client: ApolloClient<object>,
  openEvent: OpenEvent,
  range: Range,
  follow: (refusal: unknown) => Promise<boolean>,
): Promise<void> {
  const known = openEvent.getUri();
  const askForIt = () => withTimeout(fetchNewestEvent(client, known), PATIENCE_MS);
  if (openEvent.unanswered) {
    const found = await askForIt().catch((error: unknown) => {
      if (!getRefusalType(error)) throw error;
    });
    // The save has arrived, and says where to. Else it stays undone: it was told to have failed.
    if (!found) await openEvent.repeatUnanswered?.();
  } else if (known.recurrenceID && !selectIsOffline()) {
    // No answer holds up nothing here.
    await askForIt().catch(async (error: unknown) => {
      if (getRefusalType(error)) await follow(error);
    });
  }
  const parts = openEvent.listOtherParts?.(openEvent.getEdit().seen, range) ?? [];
  await Promise.all(parts.map((part) => withdrawEvent(client, part)));
}

/** Deletes the form's event once the user has confirmed it. */
export function useDeleteEventFromForm({
  event,
  onSuccess,
  onError,
  follow = stay,
}: DeleteFromFormOptions): () => void {
  const client = useApolloClient();
  const visit = useVisit();
  const { openEvent, setIsDisabled } = useEventFormState();
  const closeConfirmation = useRef(noop);
  const deleteEvent = useDeleteEvent({
    onSuccess: () => {
      if (!visit.isShown()) return;
      closeConfirmation.current();
      onSuccess?.();
    },
    onError,
  });

  // Without a confirmation nothing stands between a double tap and a second, failing, deletion.
  const isDeleting = useRef(false);
  const handleDeleteEvent = useLatestCallback(async (input: DeleteEventInput, done?: () => void) => {
    // The question still takes a tap while it goes out with its page.
    if (isDeleting.current || !visit.isShown()) return done?.();
    isDeleting.current = true;
    setIsDisabled(true);
    const range = input.recurrenceID ? input.recurrenceRange : RecurrenceRange.ALL;
    const followEvent = (refusal: unknown) => follow(client, openEvent, range, refusal);
    const getNamed = (): DeleteEventInput => {
      const uri = openEvent.getUri();
      return { ...input, ...uri, recurrenceID: input.recurrenceID && uri.recurrenceID };
    };
    try {
      await deleteEvent(getNamed(), {
        locate: () => locateEvent(client, openEvent, range, followEvent).then(getNamed),
        follow: async (refusal) => ((await followEvent(refusal)) ? getNamed() : undefined),
      });
    } catch {
      // `onError` has been told already.
      closeConfirmation.current();
    } finally {
      isDeleting.current = false;
      setIsDisabled(false);
      done?.();
    }
  });

  const { title, recurrenceID } = event;
  const confirm = useDeleteEventConfirmation(
    { title, recurrenceID, canChangeSeries: isOwnEvent(event) },
    (input, done) => void handleDeleteEvent(input, done),
  );

  return useLatestCallback(() => {
    const { seen } = openEvent.getEdit();
    const { uid, calendar } = seen;
    openEvent.listOtherParts ??= followSeries(seen);
    const recurrenceRange = recurrenceID ? RecurrenceRange.ONE : null;
    closeConfirmation.current = confirm(
      { uid, recurrenceID, recurrenceRange, calendar: calendar.uid },
      calendar.type,
    );
  });
}
