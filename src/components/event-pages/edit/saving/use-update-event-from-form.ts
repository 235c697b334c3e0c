import { useApolloClient } from '@apollo/client';
import isEqual from 'fast-deep-equal';
import { useEffect } from 'react';
import { isServerAway } from '@/client/http';
import type { EventClient } from '@/client/models';
import { followSeries, type KeptEdit, type OpenEvent, type SaveChoice } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import { RecurrenceRange } from '@/config';
import { FOUNDATION_ENABLED } from '@/config/constants';
import { runWhenIdle } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { createUuid } from '@/foundation/ids';
import { coreLoggerDispatchAPIError } from '@/foundation/page';
import { useLatestCallback } from '@/foundation/state/react';
import { useVisit } from '@/navigation';
import { keepInHand } from '@/offline';
import { getVexor } from '@/telemetry/radar';
import { endFailedDeletion, getReach, isInside, nameChange, submitChange } from '@/ui/changes';
import { selectConfroomOverlaps } from '@/ui/state';
import { deleteRemovedFiles } from '../../attachments/clean-up-files';
import { describeChosenRooms } from '../../chosen-rooms';
import { getConfroomsEventRef } from '../../rooms/confrooms-event-ref';
import { forgetBookings } from '../../rooms/planner/forget-bookings';
import { type FailedSave, showChangedSince, showMoreChanged } from '../error-toasts';
import { noteRooms } from './note-rooms';
import { saveEvent } from './save-event';

/** Once it has come: asked for at the tap, it would come too late for a page that ends with that. */
let description: typeof import('./describe-save') | undefined;

async function loadDescription() {
  description = await import('./describe-save');
  return description;
}

/**
 * Sees to it that the save is made under this id, even if the page ends before the work does. One that is still to come has
 * kept nothing yet.
 */
export async function keepSave(
  client: EventClient,
  openEvent: OpenEvent,
  choice: SaveChoice,
  id: string,
  work: () => Promise<void>,
  kept?: KeptEdit,
): Promise<void> {
  const edit = kept ? openEvent.getKept(kept) : openEvent.getEdit();
  const describe = ({ describeSave }: NonNullable<typeof description>) =>
    describeSave(client, openEvent, choice, id, edit);
  if (!kept) openEvent.tappedAt = Date.now();
  try {
    await keepInHand(
      id,
      () => (description ? describe(description) : loadDescription().then(describe)),
      work,
    );
  } finally {
    if (!kept) openEvent.tappedAt = undefined;
  }
}

export interface UpdateCallbacks {
  /** All changes are saved, and the page still shows. */
  onSuccess: () => void;
  /** Tells of it, and gives the id of its toast. */
  onError: (error: unknown, save: FailedSave) => number | undefined;
}

/** Whether a save without an answer was for more times than those. */
function hasLostMore(openEvent: OpenEvent, range: SaveChoice['recurrenceRange']): boolean {
  if (!range || !openEvent.isUnanswered()) return false;
  const wanted = getReach(openEvent.getEdit().seen, range);
  for (let lost = openEvent.unanswered; lost; lost = lost.replaced)
    // The same answer means the same times, whatever the save has made of their names.
    if (lost.recurrenceRange !== range && !isInside(getReach(lost.seen, lost.recurrenceRange), wanted))
      return true;
  return false;
}

/**
 * Saves what the person has changed. The save belongs to the event, not to its page: that one may be left meanwhile,
 * and then no other page hears of it. It never rejects: the callbacks hear how it ended. A save that `keepSave` looks after
 * already has its id from there.
 */
export function useUpdateEventFromForm({
  onSuccess,
  onError,
}: UpdateCallbacks): (choice: SaveChoice, keptId?: string) => Promise<void> {
  const client = useApolloClient();
  const { openEvent, setIsDisabled } = useEventFormState();
  const visit = useVisit();
  const isShown = () => visit.isShown();
  useEffect(() => {
    if (FOUNDATION_ENABLED) runWhenIdle(loadDescription).catch(noop);
  }, []);
  const save = useLatestCallback(async (choice: SaveChoice, isRepeated: boolean): Promise<void> => {
    setIsDisabled(true);
    const { confrooms } = openEvent.getEdit().seen;
    const mayHaveMore = hasLostMore(openEvent, choice.recurrenceRange);
    const overlaps = isShown() ? selectConfroomOverlaps() : undefined;
    try {
      const saved = await saveEvent(client, openEvent, choice, { isShown, isRepeated });
      // After a change of some occurrences the others still name the files.
      const isWholeEvent = (choice.recurrenceRange ?? RecurrenceRange.ALL) === RecurrenceRange.ALL;
      if (isWholeEvent) await deleteRemovedFiles(saved);
      noteRooms(saved, openEvent, choice.recurrenceRange, overlaps);
    } catch (error) {
      coreLoggerDispatchAPIError('update-event', error);
      throw error;
    } finally {
      setIsDisabled(false);
    }
    const { seen } = openEvent.getEdit();
    if (!isEqual(confrooms, seen.confrooms)) void forgetBookings(getConfroomsEventRef(seen));
    if (isShown() && !openEvent.hasChanges()) onSuccess();
    getVexor().send('edit_success', { dwh: { meeting_room: describeChosenRooms() } });
    if (openEvent.notice) showChangedSince(openEvent.notice);
    openEvent.notice = undefined;
    if (mayHaveMore) showMoreChanged();
  });

  return useLatestCallback(async (choice: SaveChoice, keptId?: string) => {
    const kept = openEvent.keep();
    // Whoever changes it wants it after all. Should it be gone under its old name, no deletion has done that.
    endFailedDeletion(openEvent.getUri().uid);
    openEvent.asked ??= followSeries(openEvent.getEdit().seen);
    // It may have to wait for older ones.
    setIsDisabled(true);
    const getChangeReach = () => getReach(openEvent.getEdit().seen, choice.recurrenceRange);
    let attempts = 0;
    let saveIds: string[] = [];
    await submitChange({
      kind: 'event',
      subject: openEvent,
      getTitle: () => nameChange(kept.shown.title, getChangeReach(), openEvent.getEdit().seen),
      getReach: getChangeReach,
      isApart: kept.isApart,
      keep(work) {
        const id = (attempts === 0 && keptId) || createUuid();
        saveIds = [id];
        return keepSave(client, openEvent, choice, id, work, kept);
      },
      send: () => save({ ...choice, takeSaveId: () => saveIds.pop() }, attempts++ > 0),
      isNotYet: isServerAway,
      isLeft: () => !isShown(),
      isUnanswered: openEvent.isUnanswered,
      tell: (error, retry) =>
        onError(error, { retry, isLeft: !isShown(), isUnanswered: openEvent.isUnanswered() }),
      release: (isTakenOver) => openEvent.release(kept, isTakenOver),
    });
    setIsDisabled(false);
  });
}
