/*
 * Holds two dialogs that ask for a comment before an edit is sent, one of which also asks for the
 * range within a series. The caller brings the input and the updated fields; the dialogs add the
 * answers. `useUpdate` serves both: it writes the comment into the input, starts the handler and
 * gives the loading state for the button.
 */
import type { EventUpdate, EventUpdateInput } from '@/components/event-form';
import { CalendarType, RecurrenceRange } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { useSingleRun } from '@/foundation/state/react';
import { logFailure } from '@/telemetry/logger';
import { CommentPopup } from './comment-popup';
import { messages } from './messages';
import { RecurrencePopup } from './recurrence-popup';

interface EditCommentPopupProps extends Pick<EventUpdate, 'event' | 'updatedFields'> {
  /**
   * The dialogs themselves read nothing of its result.
   */
  handleUpdateEvent: (update: EventUpdate) => unknown;
  /** Called by the stack when the card is dismissed. */
  onClose?: () => void;
}

interface EditRecurrencePopupProps extends EditCommentPopupProps {
  hideComment?: boolean;
  hideRange?: RecurrenceRange;
}

declare module '@/ui/modals' {
  interface ModalPropsById {
    edit_comment_popup: EditCommentPopupProps;
    edit_recurrence_popup: EditRecurrencePopupProps;
  }
}

function useUpdate({ handleUpdateEvent, updatedFields }: EditCommentPopupProps) {
  const [isLoading, run] = useSingleRun();
  // A failed update ends in the log and does not reach the popup, which gets nothing back from
  // `start`.
  const start = (input: EventUpdateInput, comment: string) => {
    // Both levels are copied, because the input belongs to the opener and must not change under
    // it. The comment replaces one that the event already holds, even when the new one is empty.
    const event = { ...input, event: { ...input.event, comment } };
    // Telling the user is the opener's part.
    run(() => handleUpdateEvent({ event, updatedFields })).catch(logFailure('[EditPopup] update failed'));
  };
  return { isLoading, start };
}

export function EditCommentPopup(props: EditCommentPopupProps) {
  const { event } = props;
  const { isLoading, start } = useUpdate(props);
  const heading =
    event.calendarType === CalendarType.TASKS ? messages.editTaskHeading : messages.editEventHeading;
  return (
    <CommentPopup
      commentTypeText={formatMessage(heading)}
      commentPlaceholder={formatMessage(messages.editReason)}
      commentAcceptButtonText={formatMessage(messages.edit)}
      isLoading={isLoading}
      handleSubmit={(comment) => start(event, comment)}
    />
  );
}

export function EditRecurrencePopup(props: EditRecurrencePopupProps) {
  const { event, hideComment, hideRange } = props;
  const { isLoading, start } = useUpdate(props);
  // A single occurrence has no rule of its own.
  const { recurrence: _recurrence, ...occurrence } = event;
  // `recurrenceRange` comes after the spread, so the choice made here replaces one that the input
  // may carry. With `ONE` the rule is left out; with another range the input goes whole, rule
  // included.
  return (
    <RecurrencePopup
      recurrenceTypeText={formatMessage(messages.editSeriesHeading)}
      recurrencePlaceholder={formatMessage(messages.editReason)}
      recurrenceAcceptButtonText={formatMessage(messages.edit)}
      hideComment={hideComment}
      hideRange={hideRange}
      needsFreeRooms
      isLoading={isLoading}
      handleSubmit={(recurrenceRange, comment) =>
        start({ ...(recurrenceRange === RecurrenceRange.ONE ? occurrence : event), recurrenceRange }, comment)
      }
    />
  );
}
