import { type RefObject, useEffect } from 'react';
import { listen } from '@/foundation/functions';

/** The keyboard takes its room after a field got the focus, and may then cover that very field. */
export function useFocusInView(formRef: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const reveal = () => {
      const field = document.activeElement;
      if (formRef.current?.contains(field)) field?.scrollIntoView({ block: 'nearest' });
    };
    return listen(window.visualViewport ?? window, 'resize', reveal);
  }, [formRef]);
}
