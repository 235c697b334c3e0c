/*
 * Draws the buttons under the catalogue: a main one that either skips the tutorial or saves the
 * ticks, and on the new web another that cancels. The parent chooses the main button's role and
 * supplies its handlers, while cancelling acts on the store directly.
 */
import { CalendarsPageMode } from '@/client/models';
import { Footer, useWaitingLook } from '@/components/event-form';
import { formatMessage } from '@/foundation/messages';
import { Button } from '@/kit';
import { getVexor } from '@/telemetry/radar';
import { SecondaryButton } from '@/ui/elements';
import { getTestIdProps } from '@/ui/test-attributes';
import { resetUnsavedChanges } from './catalog-actions';
import { messages } from './messages';
import { PUBLIC_CALENDARS_TEST_IDS as TEST_IDS } from './test-ids';

interface PublicCalendarsFooterProps {
  isNewWeb: boolean;
  isSkipButton: boolean;
  isSaving: boolean;
  onClickSave: () => void;
  onClickSkip: () => void;
}

/**
 * Drops the pending ticks without a request; the calendars that the user has stay as they were.
 */
function cancel(): void {
  void resetUnsavedChanges();
  getVexor().send('calendars-subscription-close-skip', { dwh: { source: CalendarsPageMode.MAIN } });
}

export function PublicCalendarsFooter({
  isNewWeb,
  isSkipButton,
  isSaving,
  onClickSave,
  onClickSkip,
}: PublicCalendarsFooterProps) {
  // Only the save button shows the waiting look and is disabled meanwhile, which holds off a
  // second save; in its role of skipping the button ignores isSaving.
  const look = useWaitingLook({
    loading: !isSkipButton && isSaving,
    disabled: !isSkipButton && isSaving,
    children: formatMessage(isSkipButton ? messages.skip : messages.save),
  });
  // The look is spread last, so its props win over the ones before it. Cancelling is disabled
  // during a save, since dropping the ticks would not call back a request already sent.
  return (
    <Footer {...getTestIdProps(isNewWeb ? TEST_IDS.FOOTER_NEW_WEB : TEST_IDS.FOOTER_TOUCH)}>
      <Button
        size="l"
        appearance="accent"
        stretched
        onClick={isSkipButton ? onClickSkip : onClickSave}
        {...getTestIdProps(isSkipButton ? TEST_IDS.FOOTER_SKIP_BUTTON : TEST_IDS.FOOTER_SAVE_BUTTON)}
        {...look}
      />
      {isNewWeb && (
        <SecondaryButton
          stretched
          disabled={isSaving}
          onClick={cancel}
          {...getTestIdProps(TEST_IDS.FOOTER_CANCEL_BUTTON)}
        >
          {formatMessage(messages.cancel)}
        </SecondaryButton>
      )}
    </Footer>
  );
}
