/*
 * A separate button for complaining of an event as spam. The click goes through `run`, whose
 * loading flag both shows progress and disables the button until the complaint is over.
 */
import { AppButton } from '@/components/controls';
import { EVENT_FORM_TEST_IDS } from '@/components/form-model';
import { formatMessage } from '@/foundation/messages';
import { useSingleRun } from '@/foundation/state/react';
import { Icon24Spam } from '@/kit/icons';
import { messages } from '../messages';
import type { PageEvent } from '../page-event';
import { useMarkSpam } from './use-mark-spam';

interface MarkSpamEventButtonProps {
  event: PageEvent;
  /**
   * Called after the complaint has gone through and only if the page is still shown; a failure
   * ends in a toast instead.
   */
  onMarkSpam: () => void;
  className?: string;
}

export function MarkSpamEventButton({ event, onMarkSpam, className }: MarkSpamEventButtonProps) {
  const markSpam = useMarkSpam(event, onMarkSpam);
  const [isLoading, run] = useSingleRun();
  return (
    <AppButton
      size="l"
      mode="primary"
      appearance="neutral"
      before={<Icon24Spam />}
      className={className}
      loading={isLoading}
      disabled={isLoading}
      testId={EVENT_FORM_TEST_IDS.MARK_EVENT_SPAM_BUTTON}
      onClick={() => void run(markSpam)}
    >
      {formatMessage(messages.spam)}
    </AppButton>
  );
}
