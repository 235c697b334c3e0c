/*
 * Holds the common pieces of the toolbar: an icon button, a row for popover menus and a divider.
 * The callers own all state and pass it in, and the two buttons turn it into styles, ARIA
 * attributes and test attributes.
 */
import type { HTMLAttributes, ReactNode } from 'react';
import { Button, CellButton, classNames, Tooltip } from '@/kit';
import { Icon16Done } from '@/kit/icons';
import { getTestDataProps, getTestIdProps } from '@/ui/test-attributes';
import styles from './toolbar.module.css';

interface ButtonControlProps
  extends Pick<HTMLAttributes<HTMLElement>, 'aria-label' | 'aria-pressed' | 'aria-expanded' | 'className'> {
  onClick: () => void;
  tooltip?: string;
  beforeIcon: ReactNode;
  afterIcon?: ReactNode;
  isActive?: boolean;
  testId: string;
}

export function LettrixEditorToolbarButtonControl({
  tooltip,
  beforeIcon,
  afterIcon,
  isActive,
  className,
  testId,
  ...rest
}: ButtonControlProps) {
  // The remaining props come after the tooltip's label, so a label given by the caller wins. Those
  // set below them, such as the class, cannot be replaced that way.
  const button = (
    <Button
      size="l"
      appearance="neutral"
      mode="tertiary"
      aria-label={tooltip}
      {...rest}
      before={beforeIcon}
      after={afterIcon}
      className={classNames(styles.button, isActive && styles.active, className)}
      {...getTestIdProps(testId)}
      {...getTestDataProps({ 'data-test-active': isActive || undefined })}
    />
  );
  // Without a tooltip the button gets no label from here, so the caller has to give one.
  if (!tooltip) return button;
  return (
    <Tooltip text={tooltip} placement="top" disableArrow>
      {button}
    </Tooltip>
  );
}

interface PopoverButtonControlProps {
  children: ReactNode;
  onClick: () => void;
  icon: ReactNode;
  /** Absent for a command, which is neither on nor off. */
  isActive?: boolean;
  testId: string;
}

export function LettrixEditorPopoverButtonControl({
  children,
  onClick,
  icon,
  isActive,
  testId,
}: PopoverButtonControlProps) {
  // True draws the check mark, false keeps its empty place, and undefined leaves out both the
  // place and aria-pressed.
  return (
    <CellButton
      before={icon}
      after={
        isActive === undefined ? undefined : (
          <span className={styles.check}>{isActive && <Icon16Done />}</span>
        )
      }
      aria-pressed={isActive}
      onClick={onClick}
      {...getTestIdProps(testId)}
      {...getTestDataProps({ 'data-test-active': isActive })}
    >
      {children}
    </CellButton>
  );
}

export function LettrixEditorToolbarDivider() {
  return <span className={styles.divider} />;
}
