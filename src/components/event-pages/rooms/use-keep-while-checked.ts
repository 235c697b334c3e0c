import { useEffect, useRef } from 'react';
import { useEventFormState } from '@/components/form-services';
import { noop } from '@/foundation/functions';
import { BRIDGE_IN_EVENTS } from '@/storage/bridge';
import { useBridgeSubscription } from '@/storage/bridge/react';
import { useModalManager } from '@/ui/modals';
import type { useSaveWithRooms } from './use-save-with-rooms';

/**
 * For the tap on "save": while the rooms are still being checked, the page may end. What `keep` writes down then counts until
 * the promise settles that it gets.
 */
export function useKeepWhileChecked(
  { isSaveDue, setIsSaveDue, handleSave }: ReturnType<typeof useSaveWithRooms>,
  keep: (whenChecked: () => Promise<void>) => void,
): () => void {
  const { isValid } = useEventFormState();
  const endCheck = useRef(noop);
  // By then the save itself is kept, or there is none.
  useEffect(() => (isSaveDue ? () => endCheck.current() : undefined), [isSaveDue]);
  // Who is asked whether to leave without saving may do so, and the web view ends with the answer.
  const isAsked = Boolean(useModalManager()?.activePopoutType);
  useEffect(() => {
    if (isAsked) setIsSaveDue(false);
  }, [isAsked, setIsSaveDue]);
  // So it is with a question that the native side shows.
  useBridgeSubscription(BRIDGE_IN_EVENTS.BackPressed, () => setIsSaveDue(false));

  return () => {
    if (!handleSave() || !isValid) return;
    keep(
      () =>
        new Promise<void>((resolve) => {
          endCheck.current();
          endCheck.current = resolve;
        }),
    );
  };
}
