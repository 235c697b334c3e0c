import { AskedAnewError, ReplannedError } from '@/client/models';
import { usePendingStatus } from '@/components/controls';
import {
  type KeepReaction,
  type Reaction,
  type ReactionOptions,
  useEventReaction,
  useEventReactionErrorHandler,
  useRemindersCopy,
} from '@/components/event-services';
import { useEventFormState } from '@/components/form-services';
import { AttendeeStatus } from '@/config';
import { coreLoggerDispatchAPIError } from '@/foundation/page';
import { useLatestRef } from '@/foundation/state/react';
import { useVisit } from '@/navigation';
import { showChangedSince } from '../error-toasts';
import type { PageEvent } from '../page-event';
import type { SaveWithAnswer } from '../saving/use-save-before-reaction';
import { useHoldWhileSending } from '../use-hold-while-sending';

const logReplyError = (error: unknown) => coreLoggerDispatchAPIError('react-btnslct-n', error);

/** The user's answer and the means to change it, shared by the reply buttons and by a "delete" that declines. */
export function useReply(event: PageEvent, edit: SaveWithAnswer, onReactEvent: () => void) {
  const { uid, recurrenceID: recurrenceId, recurrence } = event;
  const { openEvent, remindersLoaded, setSubmitBlock } = useEventFormState();
  const { accept, decline, maybe, readHours, keep } = useEventReaction(openEvent.getUri);
  const showFailure = useEventReactionErrorHandler(logReplyError);
  const onError: typeof showFailure = (error, retry) =>
    error instanceof ReplannedError ? showChangedSince() : showFailure(error, retry);
  const visit = useVisit();
  useHoldWhileSending(usePendingStatus(uid, recurrenceId) !== null);

  const copyReminders = useRemindersCopy(showFailure);
  const areRemindersLoaded = useLatestRef(remindersLoaded);
  // A tap keeps the one of its render, in which the invitation is still unanswered.
  const finishAnswer = async (answer: ReactionOptions) => {
    // The form fills in those of the calendar, to be saved with the first answer. They are fetched for one that was
    // given before the calendar came, but not once the person has seen them, and may have taken them away.
    const isCopyDue = event.status === AttendeeStatus.NEEDS_ACTION && !areRemindersLoaded.current;
    await edit.save(answer);
    if (isCopyDue) await copyReminders(openEvent.getUri(), answer);
  };

  /** What the person has changed is saved right after the answer: it counts as being saved from the start. */
  const withSave =
    (react: Reaction): Reaction =>
    async (options) => {
      setSubmitBlock('answer', true);
      try {
        return await react(options);
      } catch (error) {
        // An open form keeps what is unsaved for the next answer. Once it has been left, nothing else would save that.
        const isOnlyAnswerLost = error instanceof AskedAnewError || error instanceof ReplannedError;
        if (isOnlyAnswerLost && !visit.isShown() && openEvent.hasWork()) await edit.save(options ?? {});
        throw error;
      } finally {
        setSubmitBlock('answer', false);
      }
    };

  const keepBoth: KeepReaction = (status, answer, work) =>
    keep(status, answer, () => edit.keep(answer, work));

  return {
    status: event.status,
    accept: withSave(accept),
    decline: withSave(decline),
    maybe: withSave(maybe),
    readHours,
    keep: keepBoth,
    uid,
    title: event.title,
    time: event,
    recurrenceId,
    // A letter's link opens a series as a whole, which cannot be answered as one time.
    isVirtual: event.isVirtual || Boolean(recurrence && !recurrenceId),
    reactionPopupsEnabled: true,
    updateEvent: finishAnswer,
    onSuccess: onReactEvent,
    onError,
  };
}

export type Reply = ReturnType<typeof useReply>;
