import { useApolloClient } from '@apollo/client';
import { useEffect, useRef } from 'react';
import { useEventFormState } from '@/components/form-services';
import { noop } from '@/foundation/functions';
import { createUuid } from '@/foundation/ids';
import { useModalManager } from '@/ui/modals';
import type { useSaveWithRooms } from '../../rooms/use-save-with-rooms';
import { keepSave } from './use-update-event-from-form';

/**
 * For the tap on "save": while the rooms are still being checked, the page may end. Of a series the person is only asked
 * afterwards which times they mean.
 */
export function useKeepWhileChecked({
  isSaveDue,
  setIsSaveDue,
  handleSave,
}: ReturnType<typeof useSaveWithRooms>): () => void {
  const client = useApolloClient();
  const { openEvent } = useEventFormState();
  const endCheck = useRef(noop);
  // By then the save itself is kept, or there is none.
  useEffect(() => (isSaveDue ? () => endCheck.current() : undefined), [isSaveDue]);
  // Who is asked whether to leave without saving may do so, and the web view ends with the answer.
  const isAsked = Boolean(useModalManager()?.activePopoutType);
  useEffect(() => {
    if (isAsked) setIsSaveDue(false);
  }, [isAsked, setIsSaveDue]);

  return () => {
    const edit = openEvent.getEdit();
    if (!handleSave() || edit.seen.recurrenceID) return;
    const whenChecked = () =>
      new Promise<void>((resolve) => {
        endCheck.current();
        endCheck.current = resolve;
      });
    keepSave(client, openEvent, {}, createUuid(), whenChecked, edit).catch(noop);
  };
}
