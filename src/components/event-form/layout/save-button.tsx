import { SAYS_WHY_MS, useIsOffline } from '@/client/network';
import { AppButton, type AppButtonProps } from '@/components/controls';
import { formatMessage } from '@/foundation/messages';
import { useDelayedTrue } from '@/ui/screen';
import { messages } from '../messages';

const SAVE_BUTTON_NAME = 'save';

interface SaveButtonProps extends AppButtonProps {
  /** Something without which nothing can be saved has not come yet. */
  isDataAwaited?: boolean;
}

/** Says what it waits for when that takes long: without a network it may be hours. */
export function SaveButton({ isDataAwaited, loading, disabled, children, ...rest }: SaveButtonProps) {
  const isLate = useDelayedTrue(Boolean(loading || isDataAwaited), SAYS_WHY_MS);
  const isOffline = useIsOffline();
  const awaited = isOffline ? messages.networkAwaited : isDataAwaited && messages.dataAwaited;
  const reason = isLate && awaited;
  const look = reason ? ({ mode: 'secondary', appearance: 'neutral', saysWhy: true } as const) : { loading };
  return (
    <AppButton
      type="button"
      name={SAVE_BUTTON_NAME}
      appearance="accent-invariable"
      size="l"
      {...rest}
      {...look}
      disabled={disabled || Boolean(reason)}
    >
      <span aria-live="polite">
        {reason ? formatMessage(reason) : (children ?? formatMessage(messages.save))}
      </span>
    </AppButton>
  );
}

/** For the Enter key: the button may be disabled, or wait until the rooms are checked. */
export function pressSaveButton(form: HTMLFormElement | null): void {
  const button = form?.elements.namedItem(SAVE_BUTTON_NAME);
  if (button instanceof HTMLButtonElement) button.click();
}
