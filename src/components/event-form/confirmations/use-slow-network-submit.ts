import { useEffect, useState } from 'react';
import { useIsOnline } from '@/client/network';
import { useEventFormState } from '@/components/form-services';
import { isBundleOrSuperapp } from '@/config';
import {
  FOUNDATION_ENABLED,
  SUPERAPP_SUBMIT_BTN_SLOW_NETWORK,
  SUPERAPP_TIME_TO_ENABLE_SUBMIT_BTN,
} from '@/config/constants';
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
  const lacksCalendar = !currentFormState.calendar.uid;
  const [isOverdue, setIsOverdue] = useState(false);

  // A change of the network gives the calendars their time anew. Without one, only offline mode may still have them.
  useEffect(() => {
    if (isDisabled || !lacksCalendar || !SUPERAPP_SUBMIT_BTN_SLOW_NETWORK || !isBundleOrSuperapp()) return;
    const timer = setTimeout(
      () => {
        setIsOverdue(true);
        getVexor().sendToTrakimo('set_slow_network');
      },
      isOnline || FOUNDATION_ENABLED ? SUPERAPP_TIME_TO_ENABLE_SUBMIT_BTN : 0,
    );
    return () => clearTimeout(timer);
  }, [isDisabled, lacksCalendar, isOnline]);

  const isCalendarAwaited = lacksCalendar && !isOverdue;
  return {
    isSubmitButtonDisabled: isDisabled || isCalendarAwaited,
    isCalendarAwaited,
    isSuperAppSlowInternet: lacksCalendar && isOverdue,
  };
}
