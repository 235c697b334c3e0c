import type { MouseEvent } from 'react';
import { formatMessage } from '@/foundation/messages';
import { Icon24Copy } from '@/kit/icons';
import { ExtendedIconButton, type ExtendedIconButtonProps } from '../buttons/extended-icon-button';
import { copyToClipboard } from '../clipboard/copy-to-clipboard';
import { messages } from './messages';

export interface CopyButtonProps extends Omit<ExtendedIconButtonProps, 'icon'> {
  textToCopy?: string | null;
  /** The caller copies by itself, in `onClick`. */
  isCustomCopyLogic?: boolean;
  buttonTestId?: string;
  successMessageTestId?: string;
  errorMessageTestId?: string;
  successMessageText?: string;
  errorMessageText?: string;
}

export function CopyButton({
  textToCopy,
  isCustomCopyLogic,
  onClick,
  buttonTestId,
  successMessageTestId,
  errorMessageTestId,
  successMessageText,
  errorMessageText,
  Component = 'div',
  tabIndex = -1,
  ...rest
}: CopyButtonProps) {
  const handleClick = (event: MouseEvent<HTMLElement>) => {
    if (!isCustomCopyLogic) {
      if (!textToCopy) return;
      void copyToClipboard(textToCopy, {
        text: successMessageText,
        errorText: errorMessageText,
        successMessageTestId,
        errorMessageTestId,
      });
    }
    onClick?.(event);
  };

  return (
    <ExtendedIconButton
      mode="tertiary"
      role="button"
      aria-label={formatMessage(messages.copy)}
      {...rest}
      icon={<Icon24Copy />}
      Component={Component}
      tabIndex={tabIndex}
      dataTestId={buttonTestId}
      onClick={handleClick}
    />
  );
}
