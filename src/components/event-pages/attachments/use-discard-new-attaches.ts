import { useEffect } from 'react';
import { useEventFormState } from '@/components/services';
import { useVisit } from '@/navigation';
import { discardNewFiles } from './clean-up-files';

/** Takes the new files of a form along when it is left unsaved. */
export function useDiscardNewAttaches(): void {
  const { openEvent } = useEventFormState();
  const visit = useVisit();
  useEffect(() => {
    // It outlives the page, whose end it waits for.
    visit.onEnd(() => void discardNewFiles(openEvent));
  }, [visit, openEvent]);
}
