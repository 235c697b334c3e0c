import { type HTMLAttributes, useRef } from 'react';
import { useToastsAbove } from '@/ui/toasts';

/** What opens upwards from a button at the foot of the screen. */
export function FooterMenu(props: HTMLAttributes<HTMLDivElement>) {
  const ref = useRef<HTMLDivElement>(null);
  useToastsAbove(ref);
  return <div {...props} ref={ref} />;
}
