/*
 * Draws the pill-shaped button shared by the note and board actions. While loading it is disabled
 * and shows a skeleton for its caption, yet `aria-label` still names it.
 */
import type { ButtonHTMLAttributes, ReactNode } from 'react';
import { classNames, Skeleton } from '@/kit';
import { Icon24Note } from '@/kit/icons';
import styles from './notes.module.css';

/**
 * Other button attributes are spread last and so override the defaults, `disabled` included;
 * `className` goes to the pill, not to the button.
 */
interface EventNoteButtonProps extends ButtonHTMLAttributes<HTMLButtonElement> {
  caption: string;
  icon?: ReactNode;
  isLoading?: boolean;
}

/** `children` stand in the same pill, beside the button. */
export function EventNoteButton({
  caption,
  icon = <Icon24Note />,
  isLoading,
  className,
  children,
  ...rest
}: EventNoteButtonProps) {
  return (
    <div className={classNames(styles.pill, className)}>
      <button
        type="button"
        className={styles.button}
        aria-label={caption}
        aria-busy={isLoading}
        disabled={isLoading}
        {...rest}
      >
        {icon}
        {isLoading ? <Skeleton width={108} height={14} /> : caption}
      </button>
      {children}
    </div>
  );
}
