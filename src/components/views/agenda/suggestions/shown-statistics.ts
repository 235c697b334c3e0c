import { useEffect, useRef, useState } from 'react';
import { getVexor } from '@/telemetry/radar';
import { useDocumentVisibility, useRunOnceWhenReady } from '@/ui/screen';

/** The app loads the calendar before anybody looks at it. */
const useIsPageSeen = () => useDocumentVisibility() === 'visible';

export function useSuggestionsShownStat(source: string): void {
  useRunOnceWhenReady(() => getVexor().send('onbrd_sgsts_shown', { i: source }), [useIsPageSeen()]);
}

/** Tells the native analytics when the card has first been on the screen. */
export function useSuggestionShownTracking(id: string) {
  const ref = useRef<HTMLElement>(null);
  const [isInView, setIsInView] = useState(false);

  useEffect(() => {
    if (!ref.current || typeof IntersectionObserver === 'undefined') return;
    const observer = new IntersectionObserver(
      (entries) => setIsInView(entries[entries.length - 1]?.isIntersecting ?? false),
      { threshold: 0, rootMargin: '0%' },
    );
    observer.observe(ref.current);
    return () => observer.disconnect();
  }, []);
  useRunOnceWhenReady(
    () => getVexor().sendToTrakimo('show_onbr_agenda', { name: id }),
    [useIsPageSeen(), isInView],
  );

  return { ref };
}
