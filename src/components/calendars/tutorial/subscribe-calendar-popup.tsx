/*
 * Offers the public calendars in a dialog, with its own footer for saving or cancelling. One hook
 * supplies the lists, the tutorial component keeps the ticks and does the saving, and the code
 * here decides how the dialog closes. Escape, the cross and the cancel button send their reason
 * first; a successful save closes it without one.
 */
import { Footer, useWaitingLook } from '@/components/event-form';
import { CALENDAR_SUBSCRIPTION_TEST_IDS } from '@/components/form-model';
import { formatMessage } from '@/foundation/messages';
import { Button, ButtonGroup } from '@/kit';
import { getVexor } from '@/telemetry/radar';
import { SecondaryButton } from '@/ui/elements';
import { useModalManager } from '@/ui/modals';
import { getTestIdProps } from '@/ui/test-attributes';
import { CalendarPopup } from '../popup/calendar-popup';
import { messages } from './messages';
import { Tutorial, type TutorialFooterProps } from './tutorial';
import { usePublicCalendarsSelection } from './use-public-calendars-selection';

export function SubscribeCalendarPopup() {
  const manager = useModalManager();
  const selection = usePublicCalendarsSelection();

  // Returns a handler instead of acting at once, so that its result can be passed as a prop. The
  // reason ends the event name: 'skip' sends calendars-subscription-close-skip.
  const closeFor = (reason: 'esc' | 'cross' | 'skip') => () => {
    getVexor().send(`calendars-subscription-close-${reason}`);
    manager?.closeActiveModal();
  };

  return (
    <CalendarPopup onClose={closeFor('esc')} hasOwnCross>
      <Tutorial
        {...selection}
        isPromo
        text={formatMessage(messages.popupText)}
        onCrossClick={closeFor('cross')}
        // A save sends its own statistic.
        onSaveClick={() => manager?.closeActiveModal()}
        renderFooter={(footer) => <CalendarPromoFooter {...footer} onClickSkip={closeFor('skip')} />}
      />
    </CalendarPopup>
  );
}

function CalendarPromoFooter({
  classes,
  isSaveable,
  isBusy,
  onClickSave,
  onClickSkip,
}: TutorialFooterProps & { onClickSkip: () => void }) {
  // An empty list disables saving, but unchanged ticks do not: unlike the page's footer, this one
  // does not look at isSaveButton.
  const look = useWaitingLook({
    loading: isBusy,
    disabled: isBusy || !isSaveable,
    children: formatMessage(messages.save),
  });
  return (
    <Footer className={classes}>
      <ButtonGroup stretched gap="s">
        <Button
          size="l"
          onClick={onClickSave}
          {...getTestIdProps(CALENDAR_SUBSCRIPTION_TEST_IDS.finish)}
          {...look}
        />
        <SecondaryButton onClick={onClickSkip} {...getTestIdProps(CALENDAR_SUBSCRIPTION_TEST_IDS.skip)}>
          {formatMessage(messages.cancel)}
        </SecondaryButton>
      </ButtonGroup>
    </Footer>
  );
}
