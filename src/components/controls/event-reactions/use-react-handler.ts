import type { Reaction, ReactionOptions } from '@/components/services';
import { AttendeeStatus, RecurrenceRange } from '@/config';
import { IS_TOUCH } from '@/config/constants';
import { useLatestCallback, useLatestRef } from '@/foundation/state/react';
import { getVexor } from '@/telemetry/radar';
import { ModalId, useModalManager } from '@/ui/modals';
import { startAttempt } from '@/ui/toasts';
import { type AnswerStatus, REACT_STATUS_POPUP_TITLES } from './answer-status';
import { addPendingAnswer, getPendingStatus } from './pending-answers';

/** What the three answers of one event share. */
export interface ReactionContext {
  uid: string;
  recurrenceId?: string | null;
  /** An occurrence that exists only by its series' rule. */
  isVirtual?: boolean;
  /** Without them the answer is sent at once and without a range. */
  reactionPopupsEnabled?: boolean;
  /** Runs after the answer, which stays pending until it has ended. */
  updateEvent?: (answer: ReactionOptions) => unknown;
  onSuccess?: (status: AnswerStatus, isFromLink: boolean) => void;
  /** Without a retry when that would put back what has been said of some of the times since. */
  onError?: (error: unknown, retry?: () => Promise<void>) => void;
}

interface ReactHandlerOptions extends ReactionContext {
  react: Reaction;
  status: AnswerStatus;
  currentStatus: AttendeeStatus | null | undefined;
  radarName: string;
  isReactFromUrl?: boolean;
}

/** Gives one answer, after asking what has to be asked. It never rejects, and never settles when the popup is closed. */
export function useReactHandler(options: ReactHandlerOptions): () => Promise<void> {
  const { status, currentStatus, uid, recurrenceId, isVirtual } = options;
  const modals = useModalManager();
  const latestStatus = useLatestRef(currentStatus);

  function answerInvitation(answer: ReactionOptions = {}): Promise<void> {
    // Without a range, what was said of other times stays.
    const isForAll = answer.recurrenceRange === RecurrenceRange.ALL;
    const subject = { uid, recurrenceID: isForAll ? null : recurrenceId };
    const known = [currentStatus, getPendingStatus(uid, recurrenceId), status];
    const overtaken = startAttempt(['answer'], subject);

    async function send(): Promise<void> {
      const release = addPendingAnswer({ ...subject, status });
      try {
        await options.react({ ...answer, isRefetchEvents: false });
        await options.updateEvent?.(answer);
        options.onSuccess?.(status, options.isReactFromUrl ?? false);
      } catch (error) {
        options.onError?.(error, async () => {
          if (overtaken.inPart.size > 0) options.onError?.(error);
          // It may have been answered on another device, too.
          else if (known.includes(latestStatus.current) && !overtaken.has('answer')) await send();
        });
      } finally {
        release();
      }
    }
    return send();
  }

  function askAndSend(done: (sending: Promise<void>) => void): void {
    const standing = getPendingStatus(uid, recurrenceId) ?? currentStatus;
    const finish = (answer: ReactionOptions) => {
      modals?.closeActiveModal();
      done(answerInvitation(answer));
    };
    const handleReactEvent = (recurrenceRange: RecurrenceRange, comment: string) =>
      finish({ recurrenceRange, comment: comment || undefined });
    const withComment = status !== AttendeeStatus.ACCEPTED && !IS_TOUCH;
    const isFirstAcceptance = status === AttendeeStatus.ACCEPTED && standing === AttendeeStatus.NEEDS_ACTION;

    if (recurrenceId && status !== standing && !isFirstAcceptance) {
      const recurrenceTypeText = REACT_STATUS_POPUP_TITLES[status];
      modals?.showModal(ModalId.REACT_EVENT_RECURRENCE_POPUP, {
        recurrenceTypeText,
        handleReactEvent,
        withComment,
      });
    } else if (!withComment || status !== AttendeeStatus.DECLINED) {
      done(answerInvitation({ recurrenceRange: isVirtual ? undefined : RecurrenceRange.ONE }));
    } else if (recurrenceId && !isVirtual) {
      modals?.showModal(ModalId.DECLINE_RECURRENCE_POPUP, {
        handleReactEvent,
        hideRange: RecurrenceRange.FOLLOWING,
      });
    } else {
      modals?.showModal(ModalId.DECLINE_COMMENT_POPUP, {
        handleReactEvent: (comment: string) => finish({ comment }),
      });
    }
  }

  return useLatestCallback(() => {
    getVexor().send(options.radarName);
    return options.reactionPopupsEnabled ? new Promise<void>(askAndSend) : answerInvitation();
  });
}
