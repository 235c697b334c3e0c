import { type RefObject, useEffect } from 'react';

/** There can be two: the room planner lays its own over the form's. */
const footers = new Set<HTMLElement>();

function liftToasts(): void {
  const height = Math.max(0, ...[...footers].map((footer) => footer.offsetHeight));
  document.body.style.setProperty('--notify-stack-lift', `${height}px`);
}

/** Keeps the toasts off the buttons at the foot of the screen. */
export function useToastsAbove(ref: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const footer = ref.current;
    if (!footer) return;
    footers.add(footer);
    const observer = new ResizeObserver(liftToasts);
    observer.observe(footer);
    return () => {
      observer.disconnect();
      footers.delete(footer);
      liftToasts();
    };
  }, [ref]);
}
