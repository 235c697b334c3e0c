/*
 * Wraps the shared popups for answers to an invitation: a decline of one event, a decline within a
 * series, and any other reaction to a series. The wrappers keep no state; they choose texts and
 * hidden ranges and hand `handleReactEvent` down as the submit handler. For a series it gets the
 * range and then the comment, for a single event the comment alone.
 */
import { RecurrenceRange } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { CommentPopup } from './comment-popup';
import { messages } from './messages';
import { RecurrencePopup } from './recurrence-popup';

type ReactToRange = (range: RecurrenceRange, comment: string) => unknown;

interface DeclineCommentPopupProps {
  handleReactEvent: (comment: string) => unknown;
}

interface DeclineRecurrencePopupProps {
  handleReactEvent: ReactToRange;
  /**
   * Left out, all three ranges are offered.
   */
  hideRange?: RecurrenceRange;
}

interface ReactionRecurrencePopupProps {
  recurrenceTypeText: string;
  handleReactEvent: ReactToRange;
  /**
   * Left out, the comment is hidden, since it is negated into `hideComment`.
   */
  withComment?: boolean;
}

/**
 * Merges the popups' ids and props into the modal registry, so these keys must match the ids under
 * which the popups are opened.
 */
declare module '@/ui/modals' {
  interface ModalPropsById {
    decline_comment_popup: DeclineCommentPopupProps;
    decline_recurrence_popup: DeclineRecurrencePopupProps;
    react_event_recurrence_popup: ReactionRecurrencePopupProps;
  }
}

export function DeclineCommentPopup({ handleReactEvent }: DeclineCommentPopupProps) {
  return (
    <CommentPopup
      commentTypeText={formatMessage(messages.declineHeading)}
      commentPlaceholder={formatMessage(messages.declineReason)}
      commentAcceptButtonText={formatMessage(messages.decline)}
      handleSubmit={handleReactEvent}
    />
  );
}

export function DeclineRecurrencePopup({ handleReactEvent, hideRange }: DeclineRecurrencePopupProps) {
  return (
    <RecurrencePopup
      recurrenceTypeText={formatMessage(messages.declineHeading)}
      recurrencePlaceholder={formatMessage(messages.declineReason)}
      recurrenceAcceptButtonText={formatMessage(messages.decline)}
      hideRange={hideRange}
      handleSubmit={handleReactEvent}
    />
  );
}

/**
 * FOLLOWING is not offered here, so the handler gets either ONE or ALL.
 */
export function ReactionRecurrencePopup({
  recurrenceTypeText,
  handleReactEvent,
  withComment,
}: ReactionRecurrencePopupProps) {
  return (
    <RecurrencePopup
      recurrenceTypeText={recurrenceTypeText}
      recurrencePlaceholder={formatMessage(messages.declineReason)}
      recurrenceAcceptButtonText={formatMessage(messages.save)}
      hideRange={RecurrenceRange.FOLLOWING}
      hideComment={!withComment}
      handleSubmit={handleReactEvent}
    />
  );
}
