import isEqual from 'fast-deep-equal';
import { type EventClient, fetchNewestEvent, toDisplayDates } from '@/client/models';
import { eventToFormState, mergeLines, type OpenEvent } from '@/components/form-model';
import { FORMATTED_EVENT_DESCRIPTION_ENABLED } from '@/config/constants';
import { withTimeout } from '@/foundation/async';
import { AppLogger } from '@/telemetry/logger';

const PATIENCE_MS = 10_000;

function redoText(before: string, mine: string, theirs: string): string {
  if (mine === before) return theirs;
  return theirs === before ? mine : mergeLines(before, mine, theirs);
}

/**
 * The files of an event and its description are saved whole: without what somebody else has put there since the form
 * opened, a save would take it away.
 */
export async function takeNewest(client: EventClient, openEvent: OpenEvent): Promise<void> {
  const { seen } = openEvent.getEdit();
  // One that is sent again may have waited for hours.
  const edits = [openEvent.getEdit(), openEvent.unanswered ?? openEvent.getEdit()];
  // Formatted text has no lines that could be told apart.
  const isTextChanged =
    !FORMATTED_EVENT_DESCRIPTION_ENABLED &&
    edits.some((edit) => edit.seen.description !== edit.shown.description);
  if (!isTextChanged && edits.every((edit) => isEqual(edit.seen.attaches, edit.shown.attaches))) return;
  const { uid, calendar, recurrenceID } = seen;
  try {
    const event = await withTimeout(
      fetchNewestEvent(client, { uid, calendar: calendar.uid, recurrenceID }),
      PATIENCE_MS,
    );
    if (!event) return;
    const { attaches, description } = eventToFormState(toDisplayDates(event));
    if (!isTextChanged) return openEvent.rebase({ attaches });
    // What was typed after a save without an answer was typed into the text of that one.
    const first = openEvent.unanswered ?? openEvent.getEdit();
    const text = redoText(first.seen.description, first.shown.description, description);
    openEvent.rebase({ attaches, description }, (shown) => ({
      description: redoText(first.shown.description, shown.description, text),
    }));
  } catch (error) {
    // The save itself will tell of a network that is gone.
    AppLogger.get().warn('[takeNewest] saving over what is known', { error });
  }
}
