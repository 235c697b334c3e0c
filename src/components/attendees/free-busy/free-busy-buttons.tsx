/*
 * Two buttons for the schedule of busy times, both running the handler of `useClickFreeBusy`. They
 * differ in looks and in the state from which they choose their label.
 */
import { AppButton } from '@/components/controls';
import { useConfroomsPlanner, useFreeBusyContext } from '@/components/form-services';
import { formatMessage } from '@/foundation/messages';
import { Button } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import { useClickFreeBusy } from './use-click-free-busy';

/**
 * An open planner also gives the label for hiding, because the click then closes the planner, even
 * if the view of busy times is not shown.
 */
export function FreeBusyToggleButton() {
  const { isVisible } = useFreeBusyContext();
  const { isConfroomsPlannerOpened } = useConfroomsPlanner();
  const onClick = useClickFreeBusy();
  return (
    <AppButton
      type="button"
      appearance="neutral"
      mode="primary"
      size="l"
      testId="free_busy_scheduler"
      onClick={onClick}
    >
      {formatMessage(
        isVisible || isConfroomsPlannerOpened ? messages.hideFreeBusy : messages.attendeesFreeBusy,
      )}
    </AppButton>
  );
}

/**
 * The test id changes with the label, so a test can tell which way the next click will switch.
 */
export function FreeBusyTimeButton() {
  const { isVisible } = useFreeBusyContext();
  const onClick = useClickFreeBusy();
  return (
    <Button
      size="m"
      mode="tertiary"
      onClick={onClick}
      {...getTestIdProps(isVisible ? 'free-busy-time-button-hide' : 'free-busy-time-button-show')}
    >
      {formatMessage(isVisible ? messages.hide : messages.findTime)}
    </Button>
  );
}
