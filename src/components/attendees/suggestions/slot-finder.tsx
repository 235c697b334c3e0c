import { differenceInSeconds } from 'date-fns';
import { useEffect } from 'react';
import { useCurrentUser } from '@/client/models';
import { toUserTimezone } from '@/config/user-time';
import type { Interval } from '@/foundation/dates';
import type { FreeBusyEntry } from '../free-busy/free-busy-entry';
import { setSuggests } from '../store/attendees-actions';
import { suggestFreeSlots } from './suggest-free-slots';
import { useHolidays } from './use-holidays';

interface SlotFinderProps {
  eventInterval: Interval;
  /** Of all whose time counts; null when that of somebody is unknown, and no time can be called free. */
  freeBusy: readonly FreeBusyEntry[] | null;
  isLoading: boolean;
}

/** Draws nothing: it keeps the store's suggestions up to date, and comes with its code only where they are offered. */
export function SlotFinder({ eventInterval, freeBusy, isLoading }: SlotFinderProps) {
  const { workingDays, workingTime } = useCurrentUser().user;
  const holidays = useHolidays();

  useEffect(() => {
    if (isLoading) return;
    const request = {
      eventInterval,
      duration: differenceInSeconds(eventInterval.to, eventInterval.from),
      holidays,
      userWorkingDays: workingDays,
      userWorkingTime: workingTime,
      now: toUserTimezone(),
    };
    void setSuggests(freeBusy ? suggestFreeSlots({ ...request, freeBusy }) : []);
  }, [eventInterval, freeBusy, isLoading, holidays, workingDays, workingTime]);

  return null;
}
