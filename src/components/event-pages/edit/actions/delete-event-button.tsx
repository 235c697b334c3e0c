/*
 * A button with the delete label whose props are spread after the defaults: a caller may replace
 * the size or test id, but not the label.
 */
import { AppButton, type AppButtonProps } from '@/components/controls';
import { EVENT_FORM_TEST_IDS } from '@/components/form-model';
import { formatMessage } from '@/foundation/messages';
import { messages } from '../messages';

export function DeleteEventButton(props: AppButtonProps) {
  return (
    <AppButton
      size="l"
      mode="primary"
      appearance="neutral"
      testId={EVENT_FORM_TEST_IDS.DELETE_BUTTON}
      {...props}
    >
      {formatMessage(messages.delete)}
    </AppButton>
  );
}
