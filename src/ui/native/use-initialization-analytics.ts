import { useEffect } from 'react';
import { createSubject } from '@/foundation/state';
import { locationService } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';

/** A screen shows what it was opened for, or that it cannot. */
export const settledScreens = createSubject<void>();

let isReported = false;

/** Tells the native side how the first screen of the page ended up; of later screens only the page itself hears. */
export function useInitializationAnalytics({ successCondition = true, failureCondition = false } = {}): void {
  useEffect(() => {
    if (!(successCondition || failureCondition)) return;
    settledScreens.dispatch();
    if (isReported) return;
    isReported = true;
    MailCoreBridge.get().sendInitializationAnalytics(successCondition, locationService.pathname);
  }, [successCondition, failureCondition]);
}
