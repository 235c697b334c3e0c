import type { Reaction, ReactionOptions } from '@/components/services';
import { AttendeeStatus, RecurrenceRange } from '@/config';
import { IS_TOUCH } from '@/config/constants';
import { useLatestCallback, useLatestRef } from '@/foundation/state/react';
import { getVexor } from '@/telemetry/radar';
import { ModalId, useModalManager } from '@/ui/modals';
import { type AnswerStatus, REACT_STATUS_POPUP_TITLES } from './answer-status';

/** What the three answers of one event share. */
export interface ReactionContext {
  uid: string;
  recurrenceId?: string | null;
  /** An occurrence that exists only by its series' rule. */
  isVirtual?: boolean;
  /** Without them the answer is sent at once and without a range. */
  reactionPopupsEnabled?: boolean;
  setPendingStatus: (status: AttendeeStatus | null) => void;
  /** Runs after the answer, which stays pending until it has ended. */
  updateEvent?: (answer: ReactionOptions) => unknown;
  onSuccess?: (status: AnswerStatus, isFromLink: boolean) => void;
  onError?: (error: unknown, retry: () => Promise<void>) => void;
}

interface ReactHandlerOptions extends ReactionContext {
  react: Reaction;
  status: AnswerStatus;
  currentStatus: AttendeeStatus | null | undefined;
  radarName: string;
  isReactFromUrl?: boolean;
}

/** The last answer to each invitation, whichever screen it was given on. */
const lastAnswers = new Map<string, ReactionOptions>();

/** Gives one answer, after asking what has to be asked. It never rejects, and never settles when the popup is closed. */
export function useReactHandler(options: ReactHandlerOptions): () => Promise<void> {
  const { status, currentStatus, uid, recurrenceId, isVirtual, setPendingStatus } = options;
  const invitation = `${uid} ${recurrenceId ? Date.parse(recurrenceId) : ''}`;
  const modals = useModalManager();
  const latestStatus = useLatestRef(currentStatus);

  async function retry(answer: ReactionOptions): Promise<void> {
    // The toast outlives the change of mind that came after it, and its own screen.
    const isOvertaken =
      lastAnswers.get(invitation) !== answer || ![currentStatus, status].includes(latestStatus.current);
    if (!isOvertaken) await send(answer);
  }

  async function send(answer: ReactionOptions = {}): Promise<void> {
    // An answer for the whole series replaces those for its other times, too.
    if (answer.recurrenceRange === RecurrenceRange.ALL)
      for (const key of lastAnswers.keys()) if (key.startsWith(`${uid} `)) lastAnswers.delete(key);
    lastAnswers.set(invitation, answer);
    setPendingStatus(status);
    try {
      await options.react({ ...answer, isRefetchEvents: false });
      await options.updateEvent?.(answer);
      options.onSuccess?.(status, options.isReactFromUrl ?? false);
    } catch (error) {
      options.onError?.(error, () => retry(answer));
    } finally {
      setPendingStatus(null);
    }
  }

  function askAndSend(done: (sending: Promise<void>) => void): void {
    const finish = (answer: ReactionOptions) => {
      modals?.closeActiveModal();
      done(send(answer));
    };
    const handleReactEvent = (recurrenceRange: RecurrenceRange, comment: string) =>
      finish({ recurrenceRange, comment: comment || undefined });
    const withComment = status !== AttendeeStatus.ACCEPTED && !IS_TOUCH;
    const isFirstAcceptance =
      status === AttendeeStatus.ACCEPTED && currentStatus === AttendeeStatus.NEEDS_ACTION;

    if (recurrenceId && status !== currentStatus && !isFirstAcceptance) {
      const recurrenceTypeText = REACT_STATUS_POPUP_TITLES[status];
      modals?.showModal(ModalId.REACT_EVENT_RECURRENCE_POPUP, {
        recurrenceTypeText,
        handleReactEvent,
        withComment,
      });
    } else if (!withComment || status !== AttendeeStatus.DECLINED) {
      done(send({ recurrenceRange: isVirtual ? undefined : RecurrenceRange.ONE }));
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
    return options.reactionPopupsEnabled ? new Promise<void>(askAndSend) : send();
  });
}
