import { type RefObject, useEffect } from 'react';

/** The keyboard takes its room after a field got the focus, and may then cover that very field. */
export function useFocusInView(formRef: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const reveal = () => {
      const field = document.activeElement;
      if (formRef.current?.contains(field)) field?.scrollIntoView({ block: 'nearest' });
    };
    const viewport = window.visualViewport ?? window;
    viewport.addEventListener('resize', reveal);
    return () => viewport.removeEventListener('resize', reveal);
  }, [formRef]);
}
