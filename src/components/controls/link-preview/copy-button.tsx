/*
 * Draws a button that copies `textToCopy` or, with `isCustomCopyLogic`, only passes the click on
 * to the caller. The clipboard code is loaded on a click and gets the texts and test ids of its
 * messages.
 */
import type { MouseEvent } from 'react';
import { formatMessage } from '@/foundation/messages';
import { Icon24Copy } from '@/kit/icons';
import { showSomethingWrong } from '@/ui/toasts';
import { ExtendedIconButton, type ExtendedIconButtonProps } from '../buttons/extended-icon-button';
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
      // With nothing to copy the whole click is dropped, `onClick` included.
      if (!textToCopy) return;
      const texts = { text: successMessageText, errorText: errorMessageText };
      // A load that fails and a copy that rejects both end in `showSomethingWrong`.
      import('@/ui/clipboard')
        .then(({ copyToClipboard }) =>
          copyToClipboard(textToCopy, { ...texts, successMessageTestId, errorMessageTestId }),
        )
        .catch(() => showSomethingWrong());
    }
    // Doesn't wait for the copy, so it tells that the button was pressed, not that the text was
    // copied.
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
