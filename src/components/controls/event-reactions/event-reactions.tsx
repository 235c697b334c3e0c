/*
 * Shows the three answers to an invitation and gives the one that the user presses or a link asks
 * for. The same props make two sets of handlers, one for the buttons and one for the link, which
 * differ only in the mark that the answer came from the address. The known status decides which
 * button is confirmed, while an answer on its way, shared between screens, decides which one is
 * loading.
 */
import type { Reaction } from '@/components/event-services';
import { AttendeeStatus } from '@/config';
import { IS_TOUCH } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { ButtonGroup } from '@/kit';
import { useIsTouchMobile } from '@/ui/state';
import { getTestIdProps } from '@/ui/test-attributes';
import type { AnswerStatus } from './answer-status';
import { EventReactButton } from './event-react-button';
import { messages } from './messages';
import { getStandingStatus, usePendingStatus } from './pending-answers';
import { useAnswerFromLink } from './use-answer-from-link';
import { type ReactionContext, useReactHandler } from './use-react-handler';

export interface EventReactionsProps extends ReactionContext {
  /** The user's present answer. */
  status: AttendeeStatus | null | undefined;
  accept: Reaction;
  decline: Reaction;
  maybe: Reaction;
  /** An answer from the page's address waits for it. */
  remindersLoaded?: boolean;
  className?: string;
}

const { ACCEPTED, DECLINED, TENTATIVE } = AttendeeStatus;

/** The three answers to an invitation. */
export function EventReactions(props: EventReactionsProps) {
  const { uid, recurrenceId, status, remindersLoaded = false, className } = props;
  const pendingStatus = usePendingStatus(uid, recurrenceId);
  const isStretched = useIsTouchMobile();
  const answers = useAnswers(props, false);
  useAnswerFromLink({
    isReady: remindersLoaded,
    pendingStatus,
    currentStatus: status,
    answers: useAnswers(props, true),
  });

  // The answer that stands gets no click handler. With ACCEPTED known and DECLINED pending,
  // accepting can be pressed again. After a failure without a verdict nothing stands, so even the
  // confirmed button works.
  return (
    <ButtonGroup
      aria-label={formatMessage(messages.group)}
      gap={IS_TOUCH ? 's' : 'm'}
      stretched={isStretched}
      className={className}
      {...getTestIdProps('event-reactions')}
    >
      {[ACCEPTED, DECLINED, TENTATIVE].map((answer) => (
        <EventReactButton
          key={answer}
          size="l"
          status={answer}
          isConfirmed={answer === status}
          isPending={answer === pendingStatus}
          onClick={answer === getStandingStatus(props, status) ? undefined : () => void answers[answer]()}
        />
      ))}
    </ButtonGroup>
  );
}

/**
 * Calls the handler hook once for each answer, unconditionally and in a fixed order, as hooks
 * require. The known status is renamed because each handler's own status is the answer it gives.
 */
function useAnswers(
  { status: currentStatus, accept, decline, maybe, ...context }: EventReactionsProps,
  isReactFromUrl: boolean,
): Record<AnswerStatus, () => Promise<void>> {
  const describe = (status: AnswerStatus, react: Reaction, radarName: string) => ({
    ...context,
    currentStatus,
    isReactFromUrl,
    status,
    react,
    radarName,
  });
  return {
    [ACCEPTED]: useReactHandler(describe(ACCEPTED, accept, 'edit_click_accept-event-button')),
    [DECLINED]: useReactHandler(describe(DECLINED, decline, 'edit_click_decline-event-button')),
    [TENTATIVE]: useReactHandler(describe(TENTATIVE, maybe, 'edit_click_maybe-event-button')),
  };
}
