/*
 * Draws the toggle button shared by the recurrence selects. The caller owns the pressed state,
 * which also ends the test id: `day-5` becomes `day-5-true` when pressed, and without a test id
 * the state stands alone.
 */
import type { ReactNode } from 'react';
import { classNames } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './custom-recurrence.module.css';

interface RoundedButtonProps {
  shape: 'circle' | 'ellipse';
  isActive: boolean;
  testId?: string;
  onClick: () => void;
  children: ReactNode;
}

export function RoundedButton({ shape, isActive, testId, onClick, children }: RoundedButtonProps) {
  return (
    <button
      type="button"
      aria-pressed={isActive}
      className={classNames(styles.rounded, styles[shape])}
      onClick={onClick}
      {...getTestIdProps(testId ? `${testId}-${isActive}` : String(isActive))}
    >
      {children}
    </button>
  );
}
