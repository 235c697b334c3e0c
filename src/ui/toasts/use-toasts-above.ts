import { type RefObject, useLayoutEffect } from 'react';

/** There can be two: the room planner lays its own over the form's, and dialogs come above both. */
const footers = new Set<HTMLElement>();

function liftToasts(): void {
  const all = [...footers];
  // A menu stands on the footer that it opens from.
  const heights = all.map((top) =>
    all.reduce((height, footer) => height + (footer.contains(top) ? footer.offsetHeight : 0), 0),
  );
  const height = Math.max(0, ...heights);
  document.body.style.setProperty('--notify-stack-lift', `${height}px`);
}

/** Keeps the toasts off the buttons, the menu or the question at the foot of the screen. */
export function useToastsAbove(ref: RefObject<HTMLElement | null>): void {
  // Together with the footer: a toast that sank a moment later would slip from under a finger.
  useLayoutEffect(() => {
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
