/*
 * Holds which option of a list is active and reports changes made through `setActiveOption`, but
 * not those caused by new props.
 */
import { useMemo, useState } from 'react';
import { useLatestCallback } from '@/foundation/state/react';

interface ActiveOptionSettings<T> {
  options: readonly T[];
  initialActiveOptionIndex?: number;
  onOptionChange?: (option: T) => void;
}

/** One of a list is active; an index that names no option counts as the first. */
export function useActiveOption<T>({
  options,
  initialActiveOptionIndex = 0,
  onOptionChange,
}: ActiveOptionSettings<T>) {
  const [choice, setChoice] = useState({
    initial: initialActiveOptionIndex,
    index: initialActiveOptionIndex,
  });
  // A new initial index discards the user's choice. Setting state during render makes React render
  // again before the children see the old index.
  if (choice.initial !== initialActiveOptionIndex) {
    setChoice({ initial: initialActiveOptionIndex, index: initialActiveOptionIndex });
  }
  const activeIndex = choice.index in options ? choice.index : 0;

  const optionsWithActive = useMemo(
    () => options.map((option, index) => ({ option, active: index === activeIndex })),
    [options, activeIndex],
  );
  const setActiveOption = useLatestCallback((index: number) => {
    // An index outside the list, or the option already active, changes nothing and calls no
    // callback.
    const chosen = optionsWithActive[index];
    if (!chosen || chosen.active) return;
    setChoice({ ...choice, index });
    onOptionChange?.(chosen.option);
  });

  return { optionsWithActive, activeOption: options[activeIndex], setActiveOption };
}
