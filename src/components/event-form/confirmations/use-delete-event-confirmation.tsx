/*
 * Returns one callback that starts a deletion and gives back a function to close whatever it
 * opened. A recurring event leads to a modal that receives the handler, and a single one to a
 * popout naming the title, unless confirmation is switched off and the handler runs at once. The
 * result can be called in each case, as a noop stands in where there is nothing to close.
 */
import type { DeleteEventInput } from '@/client/graphql/documents';
import { CalendarType, RecurrenceRange } from '@/config';
import { DELETE_EVENT_CONFIRM } from '@/config/constants';
import { noop } from '@/foundation/functions';
import { formatMessage } from '@/foundation/messages';
import { useLatestCallback } from '@/foundation/state/react';
import { toShownLine } from '@/foundation/text';
import { AlertModalId, ModalId, useModalManager } from '@/ui/modals';
import { messages } from './messages';

/** `done` is called when the deletion has ended, however it has. */
export type DeleteEventHandler = (event: DeleteEventInput, done?: () => void) => void;

export interface EventToDelete {
  title: string;
  recurrenceID?: string | null | undefined;
  /**
   * False passes FOLLOWING as the range to hide when the series question is asked.
   */
  canChangeSeries: boolean;
}

/**
 * Asks what has to be asked before an event is deleted: the range of a series, or whether it is meant. Gives what closes
 * the question.
 */
export function useDeleteEventConfirmation(
  { title, recurrenceID, canChangeSeries }: EventToDelete,
  handleDeleteEvent: DeleteEventHandler,
): (event: DeleteEventInput, calendarType?: CalendarType) => () => void {
  const modals = useModalManager();

  return useLatestCallback((event: DeleteEventInput, calendarType?: CalendarType) => {
    if (recurrenceID) {
      const close = modals?.showModal(ModalId.DELETE_RECURRENCE_POPUP, {
        event: { ...event, recurrenceID },
        title,
        handleDeleteEvent,
        hideRange: canChangeSeries ? undefined : RecurrenceRange.FOLLOWING,
        withComment: false,
      });
      // Without a modal manager `close` is undefined, and the noop spares the caller a check.
      return close ?? noop;
    }
    if (!DELETE_EVENT_CONFIRM) {
      handleDeleteEvent(event);
      // No question was opened here, so there is nothing to close.
      return noop;
    }
    const isTask = calendarType === CalendarType.TASKS;
    const close = modals?.showPopout(AlertModalId.KESTO_ALERT, {
      header: formatMessage(isTask ? messages.deleteTaskHeader : messages.deleteEventHeader),
      text: (
        <>
          {title && <strong>{toShownLine(title)}. </strong>}
          {formatMessage(isTask ? messages.deleteTaskText : messages.deleteEventText)}
        </>
      ),
      actions: [
        {
          title: formatMessage(messages.delete),
          mode: 'destructive',
          isIrreversible: true,
          // Only the event is passed: `done` stays undefined on this road, unlike in the modal,
          // which holds the handler itself.
          action: () => handleDeleteEvent(event),
        },
        { title: formatMessage(messages.cancel), mode: 'cancel' },
      ],
    });
    return close ?? noop;
  });
}
