import { type HTMLAttributes, type ReactNode, useRef } from 'react';
import { classNames } from '@/kit';
import { usePreventTouchMove } from '@/ui/screen';
import { useToastsAbove } from '@/ui/toasts';
import styles from './layout.module.css';
import { useHeldFoot } from './use-held-foot';

interface FooterProps extends HTMLAttributes<HTMLDivElement> {
  flexDirection?: 'row' | 'column';
  /** What to know before using the controls under it. */
  notice?: ReactNode;
}

const NOWHERE = { current: null };

/** Stays under the rows while they scroll, as far as there is room. */
export function Footer({ notice, flexDirection, className, ...rest }: FooterProps) {
  const controls = useRef<HTMLDivElement>(null);
  const held = useHeldFoot(controls);
  const { ref: foot } = usePreventTouchMove(held === 'all');
  useToastsAbove({ all: foot, controls, nothing: NOWHERE }[held]);
  return (
    <div ref={foot} className={styles.foot}>
      <div className={styles.notice}>{notice}</div>
      <div
        {...rest}
        ref={controls}
        className={classNames(styles.footer, flexDirection && styles[flexDirection], className)}
      />
    </div>
  );
}
