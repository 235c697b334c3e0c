import { type TouchEventHandler, useEffect } from 'react';
import { useLatestCallback } from '@/foundation/state/react';

let followInView: TouchEventHandler | undefined;

/** A swipe of the view may begin on the button that floats over it. */
export function useSwipeBelowToast(onTouchStart: TouchEventHandler | undefined): void {
  const follow: TouchEventHandler = useLatestCallback((event) => onTouchStart?.(event));
  useEffect(() => {
    followInView = follow;
    return () => {
      // The next view may have come before this one leaves.
      if (followInView === follow) followInView = undefined;
    };
  }, [follow]);
}

export const swipeBelowToast: TouchEventHandler = (event) => followInView?.(event);
