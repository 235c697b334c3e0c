import { useEffect, useReducer } from 'react';
import { useLatestCallback } from '../tappable/use-latest-callback';

type Dropdown = typeof import('./custom-select-dropdown').CustomSelectDropdown;

let dropdown: Dropdown | undefined;

export async function loadDropdown(): Promise<void> {
  dropdown ??= (await import('./custom-select-dropdown')).CustomSelectDropdown;
}

/** Fetched once the field shows, to be there when it opens. If it cannot be had then, the next opening asks again. */
export function useDropdown(isOpened: boolean, close: () => void): Dropdown | undefined {
  const [, drawAgain] = useReducer((count: number) => count + 1, 0);
  const giveUp = useLatestCallback(close);
  useEffect(() => {
    if (dropdown) return;
    let isAwaited = isOpened;
    loadDropdown().then(
      () => isAwaited && drawAgain(),
      () => isAwaited && giveUp(),
    );
    return () => {
      isAwaited = false;
    };
  }, [isOpened, giveUp]);
  return dropdown;
}
