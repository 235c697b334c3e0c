import isEqual from 'fast-deep-equal';
import { type EventClient, fetchNewestEvent, toDisplayDates } from '@/client/models';
import { eventToFormState, mergeLines, type OpenEvent } from '@/components/form-model';
import { FORMATTED_EVENT_DESCRIPTION_ENABLED } from '@/config/constants';
import { withTimeout } from '@/foundation/async';
import { AppLogger } from '@/telemetry/logger';

const PATIENCE_MS = 10_000;

/**
 * The files of an event and its description are saved whole: without what somebody else has put there since the form
 * opened, a save would take it away.
 */
export async function takeNewest(client: EventClient, openEvent: OpenEvent): Promise<void> {
  const { seen, shown } = openEvent.getEdit();
  // Formatted text has no lines that could be told apart.
  const isTextChanged = !FORMATTED_EVENT_DESCRIPTION_ENABLED && seen.description !== shown.description;
  if (!isTextChanged && isEqual(seen.attaches, shown.attaches)) return;
  const { uid, calendar, recurrenceID } = seen;
  try {
    const event = await withTimeout(
      fetchNewestEvent(client, { uid, calendar: calendar.uid, recurrenceID }),
      PATIENCE_MS,
    );
    if (!event) return;
    const { attaches, description } = eventToFormState(toDisplayDates(event));
    openEvent.receive((state) => ({ ...state, attaches }));
    if (!isTextChanged || description === seen.description) return;
    openEvent.follow(seen, { ...seen, description });
    openEvent.change((state) => ({
      ...state,
      description: mergeLines(seen.description, state.description, description),
    }));
  } catch (error) {
    // The save itself will tell of a network that is gone.
    AppLogger.get().warn('[takeNewest] saving over what is known', { error });
  }
}
