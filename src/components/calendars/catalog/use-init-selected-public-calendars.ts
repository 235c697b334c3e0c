import { useEffect, useState } from 'react';
import { getHolidayCalendarUids, useCalendars } from '@/client/models';
import { setSelectedPublicCalendars } from './catalog-actions';

/** Keeps the store told which public calendars the user has; true once it knows. */
export function useInitSelectedPublicCalendars(): boolean {
  const { calendars, loading } = useCalendars();
  const [isStored, setIsStored] = useState(false);

  useEffect(() => {
    if (!loading)
      void setSelectedPublicCalendars(getHolidayCalendarUids(calendars)).then(() => setIsStored(true));
  }, [calendars, loading]);

  return isStored;
}
