/*
 * Keeps an on/off flag; the empty dependency list keeps its three setters identical across
 * renders.
 */
import { useMemo, useState } from 'react';

export function useToggle(initial = false) {
  const [isOn, setIsOn] = useState(initial);
  const setters = useMemo(
    () => ({ on: () => setIsOn(true), off: () => setIsOn(false), toggle: () => setIsOn((was) => !was) }),
    [],
  );
  return { isOn, isOff: !isOn, ...setters };
}
