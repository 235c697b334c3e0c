import { AppButton, type AppButtonProps } from '@/components/controls';
import { formatMessage } from '@/foundation/messages';
import type { ButtonProps } from '@/kit';
import { messages } from '../messages';
import { useWaitingLook } from './use-waiting-look';

const SAVE_BUTTON_NAME = 'save';

interface SaveButtonProps extends AppButtonProps {
  isDataAwaited?: boolean;
  /** Where the data has failed to come. */
  onAskAgain?: (() => void) | undefined;
}

export function SaveButton({
  isDataAwaited,
  onAskAgain,
  loading,
  disabled,
  children = formatMessage(messages.save),
  ...rest
}: SaveButtonProps) {
  const waitingLook = useWaitingLook({ isDataAwaited, loading, disabled, children });
  const failedLook: ButtonProps = {
    mode: 'secondary',
    onClick: onAskAgain,
    children: <span aria-live="polite">{formatMessage(messages.dataMissing)}</span>,
  };
  return (
    <AppButton
      type="button"
      name={SAVE_BUTTON_NAME}
      appearance="accent-invariable"
      size="l"
      {...rest}
      {...(onAskAgain ? failedLook : waitingLook)}
    />
  );
}

/** For the Enter key: the button may be disabled, or wait until the rooms are checked. */
export function pressSaveButton(form: HTMLFormElement | null): void {
  const button = form?.elements.namedItem(SAVE_BUTTON_NAME);
  if (button instanceof HTMLButtonElement) button.click();
}
