import { type KeyboardEvent, type RefObject, useEffect, useState } from 'react';
import type { FormAttendee } from '@/components/form-model';
import { queueScroll } from '@/ui/screen';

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
  // The person, not the row: an answer of the search may put somebody else there just before Enter.
  const [reachedKey, setReachedKey] = useState<string>();
  const index = options.findIndex(({ uniqueKey }) => uniqueKey === reachedKey);
  const highlighted = index === -1 ? null : index;
  const highlight = (next: number | null) =>
    setReachedKey(next === null ? undefined : options[next]?.uniqueKey);

  useEffect(() => {
    const element = overlayRef.current;
    if (highlighted === null || !element) return;
    const scrollingParent = scrollableRef?.current;
    if (scrollingParent) {
      void queueScroll({ element, scrollingParent, method: 'scrollIntoView', options: { block: 'end' } });
    }
    // The row above stays in sight.
    const above = element.children[highlighted - 1];
    const top = above instanceof HTMLElement ? above.offsetTop : 0;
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
    if (isDown) highlight(Math.min(highlighted + 1, options.length - 1));
    else highlight(isUp && highlighted > 0 ? highlighted - 1 : null);
    return true;
  }

  return { highlighted, handleKey, turnOff: () => highlight(null) };
}
