import { type ApolloClient, useApolloClient } from '@apollo/client';
import { uniqBy } from 'es-toolkit';
import { useRef } from 'react';
import type { DeleteEventInput, EventURI } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { type CalendarEvent, fetchNewestEvent } from '@/client/models';
import { selectIsOffline } from '@/client/network';
import { isOwnEvent, useDeleteEvent, withdrawEvent } from '@/components/event-services';
import { type EventFormState, followSeries, type OpenEvent } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import { RecurrenceRange } from '@/config';
import { withTimeout } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { useLatestCallback } from '@/foundation/state/react';
import { useVisit } from '@/navigation';
import { useDeleteEventConfirmation } from './use-delete-event-confirmation';

type Range = DeleteEventInput['recurrenceRange'];

type AskOfOthers<Rest extends unknown[], Answer> = (
  client: ApolloClient<object>,
  openEvent: OpenEvent,
  range: Range,
  ...rest: Rest
) => Promise<Answer>;

/** How a deletion finds what others have done to the event. */
export interface DeletionRoads {
  /** Lets it follow those who have moved it, once it was refused. False when it is gone; rejects when neither is why. */
  follow: AskOfOthers<[refusal: unknown], boolean>;
  /** Fails where they have made something else of it than the person has `seen`, or of other times that are meant. */
  check: AskOfOthers<[newest?: CalendarEvent | null, seen?: EventFormState], void>;
  /** Gives the series that they have made of other times which are meant, too. */
  listOthers: AskOfOthers<[], readonly EventURI[]>;
}

interface DeleteFromFormOptions {
  event: Pick<CalendarEvent, 'title' | 'recurrenceID' | 'access' | 'isOrganizer'>;
  /** Not called any more once another page is on the screen. */
  onSuccess?: () => void;
  onError?: (error: unknown) => void;
  roads?: DeletionRoads;
}

const PATIENCE_MS = 10_000;

const noRoads: DeletionRoads = {
  follow: (_client, _openEvent, _range, refusal) => Promise.reject(refusal),
  check: async () => undefined,
  listOthers: async () => [],
};

/**
 * Lets the form know where the server has the event now. A slow save from another page may have moved it only just. Others
 * may have done so, too, and the server would take a time that the series has no longer for one deleted before.
 */
async function locateEvent(
  client: ApolloClient<object>,
  openEvent: OpenEvent,
  range: Range,
  { follow, check, listOthers }: DeletionRoads,
  seen: EventFormState | undefined,
): Promise<void> {
  const known = openEvent.getUri();
  const askForIt = () => withTimeout(fetchNewestEvent(client, known), PATIENCE_MS);
  if (openEvent.unanswered) {
    const found = await askForIt().catch((error: unknown) => {
      if (!getRefusalType(error)) throw error;
    });
    // The save has arrived, and says where to. Else it stays undone: it was told to have failed.
    if (!found) await openEvent.repeatUnanswered?.();
  } else if (!selectIsOffline()) {
    // No answer holds up nothing here.
    const newest = await askForIt().catch(async (error: unknown) => {
      if (getRefusalType(error)) await follow(client, openEvent, range, error);
      return null;
    });
    await check(client, openEvent, range, newest, seen);
  }
  const parts = openEvent.asked?.listOwnParts(openEvent.getEdit().seen, range) ?? [];
  // Without a network the change itself finds the others later.
  const others = selectIsOffline() ? [] : await listOthers(client, openEvent, range);
  const all = uniqBy([...parts, ...others], ({ uid }) => uid);
  await Promise.all(all.map((part) => withdrawEvent(client, part)));
}

/** Deletes the form's event once the user has confirmed it. */
export function useDeleteEventFromForm({
  event,
  onSuccess,
  onError,
  roads = noRoads,
}: DeleteFromFormOptions): () => void {
  const client = useApolloClient();
  const visit = useVisit();
  const { openEvent, setIsDisabled } = useEventFormState();
  const closeConfirmation = useRef(noop);
  const asked = useRef<OpenEvent['asked']>(undefined);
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
    openEvent.asked ??= asked.current;
    const range = input.recurrenceID ? input.recurrenceRange : RecurrenceRange.ALL;
    const getNamed = (): DeleteEventInput => {
      const uri = openEvent.getUri();
      return { ...input, ...uri, recurrenceID: input.recurrenceID && uri.recurrenceID };
    };
    try {
      await deleteEvent(getNamed(), {
        locate: () => locateEvent(client, openEvent, range, roads, asked.current?.seen).then(getNamed),
        follow: async (refusal) =>
          (await roads.follow(client, openEvent, range, refusal)) ? getNamed() : undefined,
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
    asked.current = followSeries(seen);
    const recurrenceRange = recurrenceID ? RecurrenceRange.ONE : null;
    closeConfirmation.current = confirm(
      { uid, recurrenceID, recurrenceRange, calendar: calendar.uid },
      calendar.type,
    );
  });
}
