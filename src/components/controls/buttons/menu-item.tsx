/*
 * Draws one row of a menu: an outer div with a full-width button inside. Leftover attributes go to
 * the div, while the click handler, the disabled state and testId go to the button.
 */
import type { HTMLAttributes, MouseEventHandler, ReactNode } from 'react';
import { classNames } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import { AppButton } from './app-button';
import styles from './menu-item.module.css';

export interface MenuItemProps extends HTMLAttributes<HTMLDivElement> {
  disabled?: boolean;
  onClick?: MouseEventHandler<HTMLElement>;
  /**
   * Without an icon no span is drawn, so the caption gets no empty box before it.
   */
  icon?: ReactNode;
  /** What it takes away does not come back. */
  destroys?: boolean;
  testId?: string;
  containerTestId?: string;
}

export function MenuItem({
  disabled = false,
  onClick,
  icon,
  destroys,
  children,
  className,
  testId,
  containerTestId,
  ...rest
}: MenuItemProps) {
  // The order matters: className comes after rest so that the row's own style is joined, not
  // replaced.
  return (
    <div {...rest} className={classNames(styles.row, className)} {...getTestIdProps(containerTestId)}>
      <AppButton
        size="l"
        mode="tertiary"
        align="left"
        stretched
        before={icon && <span className={classNames(styles.icon, destroys && styles.destroys)}>{icon}</span>}
        disabled={disabled}
        onClick={onClick}
        testId={testId}
      >
        <span className={classNames(styles.caption, destroys && styles.destroys)}>{children}</span>
      </AppButton>
    </div>
  );
}
