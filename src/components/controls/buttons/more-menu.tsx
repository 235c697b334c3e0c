/*
 * Draws a button with three dots and the popover that it opens. The parent owns the open state:
 * presses, outside closes and the back action reach it through onShownChange, and the popover
 * follows isShown. The children are the menu's rows.
 */
import { type PropsWithChildren, useRef } from 'react';
import { formatMessage } from '@/foundation/messages';
import { Popover, x1 } from '@/kit';
import { Icon24More } from '@/kit/icons';
import { useBackToClose } from '@/ui/native';
import { getTestIdProps } from '@/ui/test-attributes';
import { useToastsAbove } from '@/ui/toasts';
import { AppButton } from './app-button';
import { messages } from './messages';
import styles from './more-menu.module.css';

interface MoreMenuProps extends PropsWithChildren {
  isShown: boolean;
  onShownChange: (isShown: boolean) => void;
  testId: string;
  buttonTestId?: string;
  listTestId?: string;
}

/**
 * A component of its own, so that the ref and the toast hook belong to the list's element and not
 * to the whole menu.
 */
function MenuList({ testId, children }: PropsWithChildren<{ testId: string | undefined }>) {
  const ref = useRef<HTMLDivElement>(null);
  useToastsAbove(ref);
  return (
    <div ref={ref} className={styles.list} {...getTestIdProps(testId)}>
      {children}
    </div>
  );
}

/** At the foot of a form: the actions that have no button of their own. */
export function MoreMenu({
  isShown,
  onShownChange,
  testId,
  buttonTestId,
  listTestId,
  children,
}: MoreMenuProps) {
  // Names both the button, which has only an icon, and the dialog.
  const label = formatMessage(messages.moreActions);
  // Going back asks the parent to close the menu; nothing changes here until isShown comes back
  // false.
  useBackToClose(isShown, () => onShownChange(false));
  return (
    <div {...getTestIdProps(testId)}>
      <Popover
        role="dialog"
        aria-label={label}
        placement="top-end"
        offsetByCrossAxis={x1}
        usePortal={false}
        className="kestoPopover--menu"
        shown={isShown}
        onShownChange={onShownChange}
        content={<MenuList testId={listTestId}>{children}</MenuList>}
      >
        <AppButton
          size="l"
          mode="secondary"
          appearance="neutral"
          aria-label={label}
          before={<Icon24More />}
          testId={buttonTestId}
        />
      </Popover>
    </div>
  );
}
