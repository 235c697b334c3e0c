import { useEffect } from 'react';
import { flagError } from '@/components/form-services';
import { EventFormError } from '@/config';
import { useLatestCallback } from '@/foundation/state/react';
import { useHoldUnsaved } from '@/navigation';
import { holdsAddress } from '../contacts/parse-address';
import type { AttendeesSelectProps } from './attendees-select-props';

const TYPING_PAUSE_MS = 300;

/** Keeps the form from being saved while the input holds somebody who has not been invited. */
export function useUnfinishedAddressFlag(
  { inputValue, setErrors, setRefusedCount }: AttendeesSelectProps,
  isRefused: boolean,
): void {
  const report = useLatestCallback((isUnfinished: boolean) =>
    setErrors?.(flagError(EventFormError.VIRTUAL_EVENT_EXIST, isUnfinished)),
  );

  // Whatever leads away from the page need not take the focus first, which would invite them.
  useHoldUnsaved(holdsAddress(inputValue));

  useEffect(() => {
    // At once: the tap that took the address out of the input, or had it refused, may be the one on "save".
    if (!inputValue || isRefused) return report(isRefused);
    const timer = window.setTimeout(() => report(holdsAddress(inputValue)), TYPING_PAUSE_MS);
    return () => window.clearTimeout(timer);
  }, [inputValue, isRefused, report]);

  useEffect(() => () => report(false), [report]);

  useEffect(() => {
    if (!isRefused) return;
    setRefusedCount?.((count) => count + 1);
    return () => setRefusedCount?.((count) => count - 1);
  }, [isRefused, setRefusedCount]);
}
