import { type PropsWithChildren, useRef } from 'react';
import { useToastsAbove } from '@/ui/toasts';
import styles from './congratulations.module.css';

/** The buttons at the foot of the sheet. */
export function ActionsBar({ children }: PropsWithChildren) {
  const ref = useRef<HTMLDivElement>(null);
  useToastsAbove(ref);
  return (
    <div ref={ref} className={styles.actions}>
      {children}
    </div>
  );
}
