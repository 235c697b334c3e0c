import { AppButton, type AppButtonProps } from '@/components/controls';
import { formatMessage } from '@/foundation/messages';
import { messages } from '../messages';

const SAVE_BUTTON_NAME = 'save';

interface SaveButtonProps extends AppButtonProps {
  /** A disabled button says so. */
  isNetworkAwaited?: boolean;
}

export function SaveButton({ isNetworkAwaited, children, ...rest }: SaveButtonProps) {
  return (
    <AppButton
      type="button"
      name={SAVE_BUTTON_NAME}
      mode="primary"
      appearance="accent-invariable"
      size="l"
      {...rest}
    >
      {children ?? formatMessage(isNetworkAwaited ? messages.networkAwaited : messages.save)}
    </AppButton>
  );
}

/** For the Enter key: the button may be disabled, or wait until the rooms are checked. */
export function pressSaveButton(form: HTMLFormElement | null): void {
  const button = form?.elements.namedItem(SAVE_BUTTON_NAME);
  if (button instanceof HTMLButtonElement) button.click();
}
