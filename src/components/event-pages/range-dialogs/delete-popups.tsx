/*
 * Holds two dialogs that confirm a deletion, one with a comment alone and one that also asks which
 * part of a series is meant. Both join the given event with the answers and start the deletion
 * through `useDeletion`, which keeps the button waiting until the handler calls back.
 */
import { useState } from 'react';
import type { DeleteEventInput } from '@/client/graphql/documents';
import type { DeleteEventHandler } from '@/components/event-form';
import { CalendarType, RecurrenceRange } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { CommentPopup } from './comment-popup';
import { messages } from './messages';
import { RecurrencePopup } from './recurrence-popup';

interface DeletePopupProps {
  event: DeleteEventInput;
  /** Of the event. */
  title?: string;
  handleDeleteEvent: DeleteEventHandler;
}

interface DeleteCommentPopupProps extends DeletePopupProps {
  calendarType?: CalendarType;
}

interface DeleteRecurrencePopupProps extends DeletePopupProps {
  hideRange?: RecurrenceRange;
  /**
   * Left out, it means no input for a comment: the popup gets its opposite as `hideComment`.
   */
  withComment?: boolean;
}

/**
 * Merges the ids and their props into that module's interface, for the type checker alone; nothing
 * of it remains at run time.
 */
declare module '@/ui/modals' {
  interface ModalPropsById {
    delete_comment_popup: DeleteCommentPopupProps;
    delete_recurrence_popup: DeleteRecurrencePopupProps;
  }
}

function useDeletion(handleDeleteEvent: DeleteEventHandler) {
  const [isLoading, setIsLoading] = useState(false);
  const start = (input: DeleteEventInput) => {
    setIsLoading(true);
    // Nothing but this callback ends the waiting, so the handler has to call it where the dialog
    // stays open for another try.
    handleDeleteEvent(input, () => setIsLoading(false));
  };
  return { isLoading, start };
}

export function DeleteCommentPopup({
  event,
  title,
  handleDeleteEvent,
  calendarType,
}: DeleteCommentPopupProps) {
  const { isLoading, start } = useDeletion(handleDeleteEvent);
  const heading =
    calendarType === CalendarType.TASKS ? messages.deleteTaskHeading : messages.deleteEventHeading;
  // An empty comment is sent along here as an empty string, while the series dialog leaves the
  // field out.
  return (
    <CommentPopup
      commentTypeText={formatMessage(heading)}
      subject={title}
      commentPlaceholder={formatMessage(messages.deleteReason)}
      commentAcceptButtonText={formatMessage(messages.delete)}
      isLoading={isLoading}
      handleSubmit={(comment) => start({ ...event, comment })}
    />
  );
}

export function DeleteRecurrencePopup({
  event,
  title,
  handleDeleteEvent,
  hideRange,
  withComment,
}: DeleteRecurrencePopupProps) {
  const { isLoading, start } = useDeletion(handleDeleteEvent);
  // For the range `ALL` the input must not point at one occurrence, so it goes without
  // `recurrenceID`. For other ranges the id stays.
  const { recurrenceID: _recurrenceID, ...series } = event;
  return (
    <RecurrencePopup
      recurrenceTypeText={formatMessage(messages.deleteSeriesHeading)}
      subject={title}
      recurrencePlaceholder={formatMessage(messages.deleteReason)}
      recurrenceAcceptButtonText={formatMessage(messages.delete)}
      hideRange={hideRange}
      hideComment={!withComment}
      isLoading={isLoading}
      handleSubmit={(recurrenceRange, comment) =>
        start({
          ...(recurrenceRange === RecurrenceRange.ALL ? series : event),
          recurrenceRange,
          ...(comment && { comment }),
        })
      }
    />
  );
}
