/*
 * Returns one callback that decides how a deletion starts. With a recurrence id it opens a modal
 * that receives the handler itself. Without one it calls the handler at once if confirmation is
 * switched off, or else shows a popout whose destructive button calls it. The event comes from the
 * caller of the callback, while the recurrence id and the right to change the series come from the
 * hook's arguments.
 */
import type { DeleteEventInput } from '@/client/graphql/documents';
import { AlertModalId, ModalId, useModalManager } from '@/client/modals';
import { CalendarType, RecurrenceRange } from '@/config';
import { DELETE_EVENT_CONFIRM } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { useLatestCallback } from '@/foundation/state/react';
import { messages } from './messages';

/** `done` is called when the deletion has ended, however it has. */
export type DeleteEventHandler = (event: DeleteEventInput, done?: () => void) => void;

/** Asks what has to be asked before an event is deleted: the range of a series, or whether it is meant. */
export function useDeleteEventConfirmation(
  recurrenceID: string | null | undefined,
  canChangeSeries: boolean,
  handleDeleteEvent: DeleteEventHandler,
): (event: DeleteEventInput, calendarType?: CalendarType) => void {
  const modals = useModalManager();

  return useLatestCallback((event: DeleteEventInput, calendarType?: CalendarType) => {
    if (recurrenceID) {
      // The hook's recurrence id replaces the one in the event, so the modal gets the id that led
      // to this branch.
      modals?.showModal(ModalId.DELETE_RECURRENCE_POPUP, {
        event: { ...event, recurrenceID },
        handleDeleteEvent,
        hideRange: canChangeSeries ? undefined : RecurrenceRange.FOLLOWING,
        withComment: false,
      });
      return;
    }
    if (!DELETE_EVENT_CONFIRM) {
      handleDeleteEvent(event);
      return;
    }
    // An omitted calendar type gets the wording for events.
    const isTask = calendarType === CalendarType.TASKS;
    modals?.showPopout(AlertModalId.KESTO_ALERT, {
      header: formatMessage(isTask ? messages.deleteTaskHeader : messages.deleteEventHeader),
      text: formatMessage(isTask ? messages.deleteTaskText : messages.deleteEventText),
      actions: [
        {
          title: formatMessage(messages.delete),
          mode: 'destructive',
          isIrreversible: true,
          action: () => handleDeleteEvent(event),
        },
        { title: formatMessage(messages.cancel), mode: 'cancel' },
      ],
    });
  });
}
