import { useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { EventFormState, SetEventFormState } from '@/components/form-model';
import { DEBOUNCE_FORM_STATE } from '@/config/constants';
import { mergeOutsideChange } from './merge-outside-change';

/**
 * The copy of the state that the fields change. It reaches the shared state after a pause, so that typing does not
 * redraw everybody who reads that one.
 */
export function useLocalFormState(shared: EventFormState, setShared: SetEventFormState) {
  const [state, setRendered] = useState(shared);
  const latest = useRef(shared);
  /** The last state that both sides had. */
  const agreed = useRef(shared);
  const timer = useRef<number>(undefined);

  const flush = useCallback(() => {
    window.clearTimeout(timer.current);
    const [base, local] = [agreed.current, latest.current];
    if (base === local) return;
    agreed.current = local;
    // Somebody may have written the shared state since it was last drawn.
    setShared((current) => (current === base ? local : mergeOutsideChange(base, current, local)));
  }, [setShared]);

  const setState = useCallback<SetEventFormState>(
    (update) => {
      latest.current = typeof update === 'function' ? update(latest.current) : update;
      setRendered(latest.current);
      window.clearTimeout(timer.current);
      timer.current = window.setTimeout(flush, DEBOUNCE_FORM_STATE);
    },
    [flush],
  );

  useLayoutEffect(() => {
    if (shared === agreed.current) return;
    const merged = mergeOutsideChange(agreed.current, shared, latest.current);
    agreed.current = shared;
    setState(merged);
  }, [shared, setState]);

  // A draft must have the last letters too.
  useEffect(() => flush, [flush]);

  return { state, setState, flush };
}
