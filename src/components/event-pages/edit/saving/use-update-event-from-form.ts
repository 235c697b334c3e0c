import { useApolloClient } from '@apollo/client';
import isEqual from 'fast-deep-equal';
import { isServerAway } from '@/client/http';
import { type EventSave, type SaveChoice, saveChanges } from '@/components/form-model';
import { useEventFormState } from '@/components/services';
import { RecurrenceRange } from '@/config';
import { sendInTurn } from '@/foundation/async';
import { coreLoggerDispatchAPIError } from '@/foundation/page';
import { useLatestCallback } from '@/foundation/state/react';
import { useVisit } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { getReach, submitChange } from '@/ui/changes';
import { deleteRemovedFiles } from '../../attachments/clean-up-files';
import { describeChosenRooms } from '../../chosen-rooms';
import { getConfroomsEventRef } from '../../rooms/confrooms-event-ref';
import { forgetBookings } from '../../rooms/planner/forget-bookings';
import { moveOthers } from './changed-events';
import { findLostRooms } from './find-lost-rooms';
import { followEvent, isLastWord } from './follow-event';
import { sendUpdate } from './send-update';
import { takeNewest } from './take-newest';
import { updateEarlier } from './update-earlier';

export interface UpdateCallbacks {
  /** All changes are saved, and the page still shows. */
  onSuccess: () => void;
  /**
   * Tells of it, and gives the id of its toast. The retry works also when the page has been left. Then nothing else has
   * the change any more, and the toast stays.
   */
  onError: (error: unknown, retry: (() => void) | undefined, isLeft: boolean) => number | undefined;
}

/**
 * Saves what the person has changed. The save belongs to the event, not to its page: that one may be left meanwhile,
 * and then no other page hears of it. It never rejects: the callbacks hear how it ended.
 */
export function useUpdateEventFromForm({
  onSuccess,
  onError,
}: UpdateCallbacks): (choice: SaveChoice) => Promise<void> {
  const client = useApolloClient();
  const { openEvent, setIsDisabled } = useEventFormState();
  const visit = useVisit();

  const isLeft = () => openEvent.wasLeft() || !visit.isShown();
  const roads = {
    takeNewest: () => takeNewest(client, openEvent),
    async send(save: EventSave) {
      const saved = await sendUpdate(client, save);
      moveOthers(openEvent, save.seen, saved);
      return saved;
    },
    sendEarlier: () => updateEarlier(client, openEvent),
  };

  const save = useLatestCallback(async (choice: SaveChoice): Promise<void> => {
    setIsDisabled(true);
    const { seen, shown } = openEvent.getKept();
    const attempt = () => saveChanges(openEvent, choice, roads);
    const follow = async (refusal: unknown) => {
      // An open page looks for it by itself, and shows first where it is by now.
      if (visit.isShown()) throw refusal;
      await followEvent(client, openEvent, refusal);
      return attempt();
    };
    let isRoomLost: boolean;
    try {
      const edit = await sendInTurn(seen.uid, () => attempt().catch(follow));
      // After a change of some occurrences the others still name the files.
      const isWholeEvent = (choice.recurrenceRange ?? RecurrenceRange.ALL) === RecurrenceRange.ALL;
      if (isWholeEvent) await deleteRemovedFiles(edit);
      isRoomLost = await findLostRooms(edit, openEvent.getEdit().seen, choice.recurrenceRange, visit);
    } catch (error) {
      coreLoggerDispatchAPIError('update-event', error);
      throw error;
    } finally {
      setIsDisabled(false);
    }
    if (!isEqual(seen.confrooms, shown.confrooms))
      void forgetBookings(getConfroomsEventRef(openEvent.getEdit().seen));
    // Another one can be chosen in the form.
    if (!isRoomLost && visit.isShown() && !openEvent.hasChanges()) onSuccess();
    getVexor().send('edit_success', { dwh: { meeting_room: describeChosenRooms() } });
  });

  return useLatestCallback(async (choice: SaveChoice) => {
    openEvent.keep();
    // It may have to wait for older ones.
    setIsDisabled(true);
    await submitChange({
      kind: 'event',
      subject: openEvent,
      getTitle: () => openEvent.getKept().shown.title,
      getReach: () => getReach(openEvent.getEdit().seen, choice.recurrenceRange),
      send: () => save(choice),
      isNotYet: isServerAway,
      isOver: isLastWord,
      isLeft,
      tell: (error, retry) => onError(error, retry, isLeft()),
      giveUp: openEvent.release,
    });
    setIsDisabled(false);
  });
}
