import { useEffect } from 'react';
import { locationService } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';

let isReported = false;

/** Tells the native side how the first screen of the page ended up; later screens say nothing. */
export function useInitializationAnalytics({ successCondition = true, failureCondition = false } = {}): void {
  useEffect(() => {
    if (isReported || !(successCondition || failureCondition)) return;
    isReported = true;
    MailCoreBridge.get().sendInitializationAnalytics(successCondition, locationService.pathname);
  }, [successCondition, failureCondition]);
}
