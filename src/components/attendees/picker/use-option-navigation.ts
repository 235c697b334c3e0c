import { type KeyboardEvent, type RefObject, useEffect, useState } from 'react';
import { queueScroll } from '@/client/screen';
import type { FormAttendee } from '@/components/form-model';

const OPTION_HEIGHT_PX = 56;

interface OptionNavigationOptions {
  /** Empty while no suggestions show. */
  options: readonly FormAttendee[];
  overlayRef: RefObject<HTMLElement | null>;
  scrollableRef?: RefObject<HTMLElement | null>;
  onSelect: (option: FormAttendee) => void;
}

/** The suggestion that the arrow keys have reached. The focus stays in the input. */
export function useOptionNavigation({
  options,
  overlayRef,
  scrollableRef,
  onSelect,
}: OptionNavigationOptions) {
  const [reached, setReached] = useState<{ index: number; count: number } | null>(null);
  const count = options.length;
  const index = reached?.count === count ? reached.index : 0;
  const highlighted = reached && count > 0 ? index : null;
  const highlight = (next: number | null) => setReached(next === null ? null : { index: next, count });

  useEffect(() => {
    const element = overlayRef.current;
    if (highlighted === null || !element) return;
    const scrollingParent = scrollableRef?.current;
    if (scrollingParent) {
      void queueScroll({ element, scrollingParent, method: 'scrollIntoView', options: { block: 'end' } });
    }
    // The row above stays in sight.
    const top = OPTION_HEIGHT_PX * (highlighted - 1);
    void queueScroll({ element, method: 'scrollTo', options: { top, behavior: 'smooth' } });
  }, [highlighted, overlayRef, scrollableRef]);

  /** True when the key was meant for the suggestions. */
  function handleKey(event: KeyboardEvent): boolean {
    const isDown = event.key === 'ArrowDown' || event.key === 'Down';
    const isUp = event.key === 'ArrowUp' || event.key === 'Up';
    if (highlighted === null) {
      if (isDown) highlight(0);
      return isDown;
    }
    if (!isDown && !isUp && event.key !== 'Enter') return false;

    event.preventDefault();
    const option = options[highlighted];
    if (event.key === 'Enter' && option) onSelect(option);
    if (isDown) highlight(Math.min(highlighted + 1, count - 1));
    else highlight(highlighted === 0 ? null : highlighted - 1);
    return true;
  }

  return { highlighted, handleKey, turnOff: () => highlight(null) };
}
