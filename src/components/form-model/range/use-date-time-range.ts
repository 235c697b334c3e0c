import { addDays, isSameDay, max } from 'date-fns';
import { useRef, useState } from 'react';
import { GRID_OPTIONS } from '@/config/constants';
import { toUserTimezone } from '@/config/user-time';
import { getClockReading, MS_IN_DAY, startOfDayLocal, withTimeOfDay } from '@/foundation/dates';
import { toUserZoneIfEnabled, toZonedDate } from '@/ui/view-state';
import { formatTime, parseTimeInput } from './clock-time';
import { type DateTimeRange, getLocalEnd, getLocalStart } from './date-time-range';
import { moveTo } from './move-range';
import { prepareDateValues, type RangeInputType } from './prepare-date-values';
import { toFullDayRange, toRangeAtHours, toTimedRange } from './switch-full-day';

interface DateTimeRangeOptions {
  /** The form holds the range; there is no second copy here that could drift from it. */
  range: DateTimeRange;
  onChange: (range: DateTimeRange) => void;
  radars?: { clickFullDay?: () => void; clickNext24Hours?: (from: Date, to: Date) => void };
}

const toExisting = (date: Date) => toZonedDate(toUserZoneIfEnabled(date));

/** An hour that the account's clocks skip is saved as the next one, and so it shows as soon as it is chosen. */
function skipMissingHour(range: DateTimeRange): DateTimeRange {
  const moved = moveTo(range, toExisting(range.from));
  return { ...moved, to: toExisting(moved.to) };
}

/** What the date and time controls show and call. They deal in local dates, full day or not. */
export function useDateTimeRange({ range, radars, ...options }: DateTimeRangeOptions) {
  const [typed, setTyped] = useState<{ from?: string; to?: string }>({});
  const rangeBeforeFullDay = useRef<DateTimeRange | null>(null);

  const onChange = (next: DateTimeRange) => options.onChange(next.fullDay ? next : skipMissingHour(next));

  function setDate(inputType: RangeInputType, change: Partial<DateTimeRange>): void {
    setTyped({});
    onChange(prepareDateValues(range, { ...range, ...change, inputType }));
  }

  /** Where the end lies beyond midnight only by its hour, a later hour is one of the same evening. */
  function setTimeTo(chosen: Date): void {
    const evening = withTimeOfDay(range.from, chosen);
    const isNight = getClockReading(range.to) - getClockReading(range.from) < MS_IN_DAY;
    setDate('timeTo', { to: isNight && evening > range.from ? evening : chosen });
  }

  function handleFullDayChange(fullDay: boolean): void {
    radars?.clickFullDay?.();
    if (fullDay) {
      rangeBeforeFullDay.current = range;
      onChange(toFullDayRange(range));
      return;
    }
    const { resizableCellMinHeightMinutes } = GRID_OPTIONS;
    onChange(
      rangeBeforeFullDay.current
        ? toRangeAtHours(range, rangeBeforeFullDay.current)
        : toTimedRange(range, toUserTimezone(), resizableCellMinHeightMinutes),
    );
  }

  function applyTypedTime(end: 'from' | 'to', text: string): void {
    const time = text === formatTime(range[end]) ? null : parseTimeInput(text, range[end]);
    if (!time) setTyped({});
    else if (end === 'from') setDate('timeFrom', { from: time });
    else setTimeTo(time);
  }

  const toStored = (date: Date) => (range.fullDay ? startOfDayLocal(date) : date);

  return {
    currentDateValues: range,
    localStart: getLocalStart(range),
    /** Of a full-day range the last day. */
    dateToPlaceholder: getLocalEnd(range),
    showDateTo: !isSameDay(range.from, range.to),
    inputFrom: typed.from ?? formatTime(range.from),
    inputTo: typed.to ?? formatTime(range.to),
    handleFullDayChange,
    handleTimeFrom: (from: Date) => setDate('timeFrom', { from }),
    handleTimeTo: (to: Date) => {
      radars?.clickNext24Hours?.(range.from, to);
      setTimeTo(to);
    },
    handleDateFrom: (date: Date) => setDate('dateFrom', { from: toStored(date) }),
    /** Takes the last day of a full-day range. No day is too early: the end goes to the first that it can have. */
    handleDateTo: (date: Date) => {
      const start = getLocalStart(range);
      const end = max([date, withTimeOfDay(start, date)]);
      // A night would be left without any length.
      const isDayAfter = range.fullDay || (end <= start && range.to > range.from);
      setDate('dateTo', { to: toStored(isDayAfter ? addDays(end, 1) : end) });
    },
    handleInputFrom: (from: string) => setTyped({ from }),
    handleInputTo: (to: string) => setTyped({ to }),
    handleInputFromBlur: (text: string) => applyTypedTime('from', text),
    handleInputToBlur: (text: string) => applyTypedTime('to', text),
  };
}

export type DateTimeRangeControls = ReturnType<typeof useDateTimeRange>;
