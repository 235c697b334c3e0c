/*
 * Draws the form's save button and lets other code press it through the form. Both sides share one
 * name, by which the press finds the button among the form's elements.
 */
import { AppButton, type AppButtonProps } from '@/components/controls';
import { formatMessage } from '@/foundation/messages';
import { messages } from '../messages';
import { useWaitingLook } from './use-waiting-look';

const SAVE_BUTTON_NAME = 'save';

interface SaveButtonProps extends AppButtonProps {
  isDataAwaited?: boolean;
}

export function SaveButton({
  isDataAwaited,
  loading,
  disabled,
  children = formatMessage(messages.save),
  ...rest
}: SaveButtonProps) {
  // The waiting look is spread last, so its appearance, disabled state and label win over the
  // caller's. A caller's own name in the rest would hide the button from pressSaveButton.
  return (
    <AppButton
      type="button"
      name={SAVE_BUTTON_NAME}
      appearance="accent-invariable"
      size="l"
      {...rest}
      {...useWaitingLook({ isDataAwaited, loading, disabled, children })}
    />
  );
}

/** For the Enter key: the button may be disabled, or wait until the rooms are checked. */
export function pressSaveButton(form: HTMLFormElement | null): void {
  const button = form?.elements.namedItem(SAVE_BUTTON_NAME);
  // A missing form or button ends here quietly, and the browser ignores a click on a disabled
  // button.
  if (button instanceof HTMLButtonElement) button.click();
}
