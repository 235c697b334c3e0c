import { useEffect, useState } from 'react';
import { useIsOnline } from '@/client/network';
import { useEventFormState } from '@/components/form-services';
import { isBundleOrSuperapp } from '@/config';
import { SUPERAPP_SUBMIT_BTN_SLOW_NETWORK, SUPERAPP_TIME_TO_ENABLE_SUBMIT_BTN } from '@/config/constants';
import { getVexor } from '@/telemetry/radar';

interface SlowNetworkSubmit {
  isSubmitButtonDisabled: boolean;
  isCalendarAwaited: boolean;
  /** The calendars are overdue: a save can only offer a draft. */
  isSuperAppSlowInternet: boolean;
}

/** An event cannot be saved before its calendar is known, but nobody is kept waiting for that for ever. */
export function useSlowNetworkSubmit(): SlowNetworkSubmit {
  const { isDisabled, currentFormState } = useEventFormState();
  const isOnline = useIsOnline();
  const hasCalendar = Boolean(currentFormState.calendar.uid);
  const [isOverdue, setIsOverdue] = useState(false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a change of the network gives the calendars their time anew.
  useEffect(() => {
    if (isDisabled || hasCalendar || !SUPERAPP_SUBMIT_BTN_SLOW_NETWORK || !isBundleOrSuperapp()) return;
    const timer = setTimeout(() => {
      setIsOverdue(true);
      getVexor().sendToTrakimo('set_slow_network');
    }, SUPERAPP_TIME_TO_ENABLE_SUBMIT_BTN);
    return () => clearTimeout(timer);
  }, [isDisabled, hasCalendar, isOnline]);

  const isCalendarAwaited = !(hasCalendar || isOverdue);
  return {
    isSubmitButtonDisabled: isDisabled || isCalendarAwaited,
    isCalendarAwaited,
    isSuperAppSlowInternet: isOverdue && !hasCalendar,
  };
}
