import type { HTMLAttributes, MouseEventHandler, ReactNode } from 'react';
import { classNames } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import { AppButton } from './app-button';
import styles from './menu-item.module.css';

export interface MenuItemProps extends HTMLAttributes<HTMLDivElement> {
  disabled?: boolean;
  onClick?: MouseEventHandler<HTMLElement>;
  icon?: ReactNode;
  testId?: string;
  containerTestId?: string;
}

export function MenuItem({
  disabled = false,
  onClick,
  icon,
  children,
  className,
  testId,
  containerTestId,
  ...rest
}: MenuItemProps) {
  return (
    <div {...rest} className={classNames(styles.row, className)} {...getTestIdProps(containerTestId)}>
      <AppButton
        size="l"
        mode="tertiary"
        align="left"
        stretched
        before={icon && <span className={styles.icon}>{icon}</span>}
        disabled={disabled}
        onClick={onClick}
        testId={testId}
      >
        <span className={styles.caption}>{children}</span>
      </AppButton>
    </div>
  );
}
