import { getRefusalType, isServerAway } from '@/client/http';
import { AskedAnewError, type InvitedHours, isGone, OutdatedChangeError } from '@/client/models';
import type { KeepReaction, Reaction, ReactionOptions } from '@/components/event-services';
import { AttendeeStatus, RecurrenceRange } from '@/config';
import { IS_TOUCH } from '@/config/constants';
import { createUuid } from '@/foundation/ids';
import { useLatestCallback, useLatestRef } from '@/foundation/state/react';
import { useVisit } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import {
  type ChangedTime,
  ChangeOver,
  endAnswerToast,
  getReach,
  nameChange,
  noteAnswerToast,
  submitChange,
} from '@/ui/changes';
import { ModalId, useModalManager } from '@/ui/modals';
import { type AnswerStatus, REACT_STATUS_POPUP_TITLES } from './answer-status';
import { addPendingAnswer, getStandingStatus } from './pending-answers';
import { tellNetworkAwaited } from './tell-network-awaited';

/** What the three answers of one event share. */
export interface ReactionContext {
  uid: string;
  title: string;
  /** As the screens show it. */
  time: ChangedTime;
  recurrenceId?: string | null;
  /** An occurrence that exists only by its series' rule. */
  isVirtual?: boolean;
  /** Without them the answer is sent at once and without a range. */
  reactionPopupsEnabled?: boolean;
  /** What the invitation is to, as the screens show it. */
  readHours?: () => InvitedHours | null;
  keep?: KeepReaction;
  /** Runs after the answer, which stays pending until it has ended. */
  updateEvent?: (answer: ReactionOptions) => unknown;
  onSuccess?: (status: AnswerStatus, isFromLink: boolean) => void;
  /** Tells of it, and gives the id of its toast. */
  onError?: (error: unknown, retry: (() => void) | undefined) => number | undefined;
}

interface ReactHandlerOptions extends ReactionContext {
  react: Reaction;
  status: AnswerStatus;
  currentStatus: AttendeeStatus | null | undefined;
  radarName: string;
  isReactFromUrl?: boolean;
}

/** What the server may have from this page, by the event's uid: the last answer made, and those since without a verdict. */
const ownAnswers = new Map<string, readonly AttendeeStatus[]>();

async function noteAnswer(uid: string, status: AttendeeStatus, send: () => Promise<unknown>): Promise<void> {
  const older = ownAnswers.get(uid) ?? [];
  ownAnswers.set(uid, [...older, status]);
  try {
    await send();
    ownAnswers.set(uid, [status]);
  } catch (error) {
    if (getRefusalType(error)) ownAnswers.set(uid, older);
    throw error;
  }
}

/** Gives one answer, after asking what has to be asked. It never rejects, and never settles when the popup is closed. */
export function useReactHandler(options: ReactHandlerOptions): () => Promise<void> {
  const { status, currentStatus, uid, recurrenceId, isVirtual } = options;
  const modals = useModalManager();
  const visit = useVisit();
  const latestStatus = useLatestRef(currentStatus);

  async function answerInvitation(answer: ReactionOptions = {}): Promise<void> {
    // Without a range it is for all, too, but what was said of other times stays.
    const { recurrenceRange = RecurrenceRange.ALL } = answer;
    const reach = getReach({ uid, recurrenceID: recurrenceId }, recurrenceRange);
    const isForAll = answer.recurrenceRange === RecurrenceRange.ALL;
    const hours = options.readHours?.();
    // Also of a question that has stood there for a while: the person may have answered on another device meanwhile.
    const shownStatus = latestStatus.current;
    const begin = () => addPendingAnswer({ uid, recurrenceID: isForAll ? null : recurrenceId, status });
    // From the tap on: older answers may have to get through first.
    let end: ReturnType<typeof begin> | undefined = begin();
    const endWait = tellNetworkAwaited();
    endAnswerToast(uid);
    let requestId: string | undefined;
    const isMade = await submitChange({
      kind: 'answer',
      subject: `${uid} ${reach.first} ${reach.last}`,
      getTitle: () => nameChange(options.title, reach, options.time),
      getReach: () => reach,
      keep(work) {
        if (!options.keep) return work();
        requestId = createUuid();
        return options.keep(status, { ...answer, hours, requestId }, work);
      },
      async send() {
        const known = [shownStatus, status, ...(ownAnswers.get(uid) ?? [])];
        // It has been answered on another device.
        if (latestStatus.current !== AttendeeStatus.NEEDS_ACTION && !known.includes(latestStatus.current))
          return;
        end ??= begin();
        try {
          await noteAnswer(uid, status, () =>
            options.react({ ...answer, hours, requestId, isRefetchEvents: false }),
          );
          await options.updateEvent?.({ ...answer, requestId });
          options.onSuccess?.(status, options.isReactFromUrl ?? false);
          end();
        } catch (error) {
          end(!getRefusalType(error));
          // Where others have moved it, the person sees the new time before they answer again.
          throw isGone(error) || error instanceof OutdatedChangeError ? new ChangeOver(error) : error;
        } finally {
          end = undefined;
        }
      },
      isNotYet: isServerAway,
      isLeft: () => !visit.isShown(),
      tell(error, retry) {
        const toast = options.onError?.(error, retry);
        if (toast !== undefined && error instanceof AskedAnewError) noteAnswerToast([uid], toast);
        return toast;
      },
    });
    endWait();
    end?.(!isMade);
  }

  function askAndSend(done: (sending: Promise<void>) => void): void {
    const standing = getStandingStatus(options, currentStatus);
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
