import type { ReactNode } from 'react';
import { FormCross } from '@/components/controls';
import { classNames } from '@/kit';
import { ESCAPE_KEYS, useKeyDown } from '@/ui/screen';
import styles from './calendar-popup.module.css';

interface CalendarPopupProps {
  onClose: () => void;
  /** The content draws a cross in the same corner; this one is then left to Escape. */
  hasOwnCross?: boolean;
  holdsForm?: boolean;
  children: ReactNode;
}

export function CalendarPopup({
  onClose,
  hasOwnCross = false,
  holdsForm = false,
  children,
}: CalendarPopupProps) {
  useKeyDown({ keys: ESCAPE_KEYS, disabled: !hasOwnCross, callback: onClose });
  return (
    <div className={classNames(styles.popup, holdsForm && styles.tall)}>
      {!hasOwnCross && <FormCross onClick={onClose} />}
      {children}
    </div>
  );
}
