import type { HTMLAttributes } from 'react';
import { classNames } from '@/kit';
import { usePreventTouchMove } from '@/ui/screen';
import { useToastsAbove } from '@/ui/toasts';
import styles from './layout.module.css';

interface FooterProps extends HTMLAttributes<HTMLDivElement> {
  flexDirection?: 'row' | 'column';
}

/** Stays under the rows while they scroll. */
export function Footer({ flexDirection, className, ...rest }: FooterProps) {
  const { ref } = usePreventTouchMove();
  useToastsAbove(ref);
  return (
    <div
      {...rest}
      ref={ref}
      className={classNames(styles.footer, flexDirection && styles[flexDirection], className)}
    />
  );
}
