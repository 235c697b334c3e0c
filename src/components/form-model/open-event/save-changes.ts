import { pick } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
import { getRefusalType, isServerAway } from '@/client/http';
import { UnsaidRuleError } from '@/components/recurrence';
import { RecurrenceRange } from '@/config';
import { createUuid } from '@/foundation/ids';
import { hasFormChanges } from '../changes/get-changed-form-fields';
import type { EventFormState } from '../event-form-state';
import { type EventEdit, type EventSave, PLACE } from './event-save';
import { getSeenBefore, withoutOutdated } from './lost-save';
import type { OpenEvent } from './open-event';

export interface SaveChoice extends Pick<EventSave, 'recurrenceRange' | 'refetchAnyway'> {
  /** Gives the id under which the change has been written down, once. */
  takeSaveId?: () => string | undefined;
}

export interface SaveRoads {
  /** Lets the form `receive` what it would replace as a whole. */
  takeNewest: () => Promise<void>;
  /** Gives the event as it is called from then on. */
  send: (save: EventSave) => Promise<EventFormState>;
  /** The same for the times in that range which other saves have put into series of their own. */
  sendOthers: (range: EventSave['recurrenceRange']) => Promise<void>;
}

/** Of each event the last save that the server has answered, and that had something to say. */
const answered = new WeakMap<OpenEvent, { save: EventSave; at: number }>();

/** The one that was on its way when the person saved again. */
function getLastSave(openEvent: OpenEvent): EventSave | undefined {
  const last = answered.get(openEvent);
  return last && last.at > openEvent.keptAt ? last.save : undefined;
}

/**
 * Saves what the person has done, whatever has become of the event and of an earlier save since. Gives the whole of what
 * they have done, or rejects with what the server or the network said.
 */
export async function saveChanges(
  openEvent: OpenEvent,
  choice: SaveChoice,
  { takeNewest, send, sendOthers }: SaveRoads,
): Promise<EventEdit> {
  const attempt = async (save: EventSave) => {
    try {
      const saved = await send(save);
      openEvent.unanswered = undefined;
      openEvent.markSaved(save, saved);
      if (hasFormChanges(save.seen, save.shown)) answered.set(openEvent, { save, at: Date.now() });
    } catch (error) {
      // After any other failure the server may have it all the same.
      if (!getRefusalType(error) && !(error instanceof UnsaidRuleError)) openEvent.unanswered = save;
      else if (openEvent.unanswered === save) openEvent.unanswered = save.replaced;
      throw error;
    }
  };
  openEvent.repeatUnanswered = async () => {
    if (openEvent.unanswered) await attempt(openEvent.unanswered);
  };

  const catchUp = async () => {
    await takeNewest();
    openEvent.catchUp(withoutOutdated);
  };

  const last = getLastSave(openEvent);
  const { seen } = openEvent.unanswered ?? openEvent.getKept();
  const { shown } = openEvent.getKept();
  await catchUp();
  const lost = openEvent.unanswered;
  // Where nobody was asked, it goes where the one before went: to put back what that one has changed.
  const recurrenceRange = choice.recurrenceRange ?? (lost ?? last)?.recurrenceRange;
  const repeat = async (save: EventSave) => {
    await attempt(save);
    // Only now it is known where the server has the event, if that save had moved it.
    if (!isEqual(pick(save.seen, PLACE), pick(openEvent.getEdit().seen, PLACE))) await catchUp();
  };
  const sendRest = async () => {
    // First: until they are changed, too, the form has something to save.
    await sendOthers(recurrenceRange);
    const edit = openEvent.getKept();
    // What was split off is a series of its own now, all of which is meant.
    const isSplitOff = recurrenceRange === RecurrenceRange.FOLLOWING && openEvent.splitUid === edit.seen.uid;
    const isForOthers = recurrenceRange && recurrenceRange !== RecurrenceRange.ONE;
    // Whoever saves the same once more wants it for other times.
    const isSame = !hasFormChanges(edit.seen, edit.shown);
    const before = openEvent.unanswered ?? (isSame ? last : undefined);
    return attempt({
      ...choice,
      ...edit,
      ...(isForOthers && { seen: getSeenBefore(edit, before, recurrenceRange) }),
      recurrenceRange: isSplitOff ? RecurrenceRange.ALL : recurrenceRange,
      saveId: choice.takeSaveId?.() ?? createUuid(),
      replaced: openEvent.unanswered,
    });
  };

  // Under its own name the server makes it once. Whoever is asked again may want other occurrences changed this time.
  if (lost && lost.recurrenceRange === recurrenceRange) {
    // Some may have come since. Once the event itself is saved, nobody knows any more what is new to them.
    await sendOthers(recurrenceRange);
    await repeat(lost).catch((error: unknown) => {
      // What is turned away each time, be it for its size, may have been corrected.
      const { seen: saved, shown: sent } = openEvent.getKept();
      if (isServerAway(error) || !hasFormChanges(saved, sent)) throw error;
    });
  }
  try {
    await sendRest();
  } catch (error) {
    // Where the last lost save has been refused by now, this is the one before it.
    const { unanswered: arrived } = openEvent;
    if (!arrived || arrived.recurrenceRange === recurrenceRange || getRefusalType(error) !== 'not_found')
      throw error;
    // It has moved the event. Its repetition says where to, and which times are in another series now.
    await send(arrived);
    await sendOthers(recurrenceRange);
    await repeat(arrived);
    await sendRest();
  }
  return { seen, shown };
}
