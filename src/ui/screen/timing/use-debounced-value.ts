import { debounce } from 'es-toolkit/compat';
import { useEffect, useRef, useState } from 'react';

export interface DebounceOptions {
  wait?: number;
  leading?: boolean;
  trailing?: boolean;
  maxWait?: number;
}

/** The options of the first render count. */
export function useDebouncedValue<T>(
  value: T,
  { wait = 100, ...options }: DebounceOptions = {},
): [value: T, controls: { cancel: () => void; flush: () => void }] {
  const [debounced, setDebounced] = useState(() => value);
  const [update] = useState(() => debounce((next: T) => setDebounced(() => next), wait, options));
  const passed = useRef(value);

  useEffect(() => {
    // The first value is no change, and must not use up the leading call.
    if (Object.is(passed.current, value)) return;
    passed.current = value;
    update(value);
  }, [value, update]);
  useEffect(() => () => update.cancel(), [update]);

  return [debounced, update];
}
