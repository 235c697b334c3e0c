/*
 * Asks for the holidays between two dates, reduced to whole days and debounced so that small
 * changes of the range do not each lead to a query.
 */
import { useQuery } from '@apollo/client';
import { addYears } from 'date-fns';
import { useMemo } from 'react';
import { HolidaysQuery, type HolidaysQueryAnswer } from '@/client/graphql/documents';
import { USE_HOLIDAYS_DT } from '@/config/constants';
import { toUserTimezone } from '@/config/user-time';
import { type Interval, toIsoDate } from '@/foundation/dates';
import { useAbortContext, useDebouncedValue } from '@/ui/screen';

type Holidays = NonNullable<HolidaysQueryAnswer['holidays']>;

/**
 * One shared array keeps its identity between renders; a fresh one would rerun effects that depend
 * on the holidays, such as the one in SlotFinder.
 */
const NO_HOLIDAYS: Holidays = [];

/** By default for a year from today. None while they are unknown. */
export function useHolidays({
  from = toUserTimezone(),
  to = addYears(from, 1),
}: Partial<Interval> = {}): Holidays {
  // The default start is a new moment on each render, but its day string stays equal, so the memo
  // below yields the same object until the day changes.
  const [first, last] = [toIsoDate(from), toIsoDate(to)];
  const days = useMemo(() => ({ from: first, to: last }), [first, last]);
  const [variables] = useDebouncedValue(days, { wait: USE_HOLIDAYS_DT, leading: true });
  const context = useAbortContext();
  return useQuery(HolidaysQuery, { variables, context }).data?.holidays ?? NO_HOLIDAYS;
}
