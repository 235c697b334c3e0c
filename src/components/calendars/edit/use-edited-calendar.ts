import { useState } from 'react';
import { type SingleCalendar, useLatestCalendar } from '@/client/models';

/** Keeps the last answer: once the calendar is deleted it can be fetched no more, and its form has yet to close. */
export function useEditedCalendar(uid: string): { calendar: SingleCalendar | undefined; loading: boolean } {
  const fetched = useLatestCalendar(uid);
  const [kept, setKept] = useState(fetched.calendar);
  if (fetched.calendar && fetched.calendar !== kept) setKept(fetched.calendar);
  return { calendar: kept?.uid === uid ? kept : undefined, loading: fetched.loading };
}
