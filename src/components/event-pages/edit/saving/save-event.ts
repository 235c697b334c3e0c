import type { ApolloClient } from '@apollo/client/core';
import { sendPatiently } from '@/components/event-services';
import { type EventEdit, type OpenEvent, type SaveChoice, saveChanges } from '@/components/form-model';
import { sendInTurn } from '@/foundation/async';
import { followEvent } from './follow-event';
import { createSaveRoads } from './save-roads';
import { stayInCalendar } from './stay-in-calendar';

interface Attempt {
  /** The page of the form is on the screen. */
  isShown: () => boolean;
  /** It has failed before. */
  isRepeated: boolean;
}

/** Saves what the person has made of an event, also when its page has been left and others have moved it. */
export function saveEvent(
  client: ApolloClient<object>,
  openEvent: OpenEvent,
  choice: SaveChoice,
  { isShown, isRepeated }: Attempt,
): Promise<EventEdit> {
  const { recurrenceRange } = choice;
  const roads = createSaveRoads(client, openEvent, {
    isRepeated,
    isUnseen: isRepeated && !isShown(),
    recurrenceRange,
  });
  const save = () =>
    sendPatiently(
      () => saveChanges(openEvent, choice, roads),
      () => Boolean(openEvent.unanswered),
    );
  const follow = async (refusal: unknown) => {
    await followEvent(client, openEvent, recurrenceRange, refusal).catch((reason: unknown) =>
      stayInCalendar(client, openEvent, reason),
    );
    return save();
  };
  openEvent.setBeingSaved(true);
  return sendInTurn(openEvent.getEdit().seen.uid, () => save().catch(follow)).finally(() =>
    openEvent.setBeingSaved(false),
  );
}
