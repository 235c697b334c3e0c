/*
 * Draws the button that takes the place of hidden rows: the caller gives the text and, in
 * `onClick`, the way to bring them.
 */
import type { ReactNode } from 'react';
import { Tappable } from '@/kit';
import { Icon24ChevronDown } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './agenda-bar.module.css';

interface AgendaBarProps {
  testId?: string;
  onClick: () => void;
  children: ReactNode;
}

/** Stands in the list for rows that a tap brings. */
export function AgendaBar({ testId, onClick, children }: AgendaBarProps) {
  // `aria-expanded` is fixed at false because the bar has no open state of its own; showing the
  // rows is up to the caller.
  return (
    <Tappable
      Component="button"
      aria-expanded={false}
      className={styles.bar}
      onClick={onClick}
      {...getTestIdProps(testId)}
    >
      <span className={styles.texts}>{children}</span>
      <Icon24ChevronDown width={20} height={20} />
    </Tappable>
  );
}
