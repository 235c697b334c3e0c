/*
 * Joins the heading and rows of one entry into a block and records where that block is on the
 * page. The record is a map shared through `daysRefs`, from a calendar day to the element that
 * shows it, so code holding the map can find a day's block.
 */
import { type ReactNode, type RefObject, useCallback } from 'react';
import type { AgendaDayEntry } from '@/client/agenda-rows';
import { HIDE_DATE_PICKER_IN_TOUCH_VIEWS } from '@/config/constants';
import { type CalendarDate, listDays, readDay } from '@/foundation/dates';
import { AgendaBlock } from './agenda-block';
import { AgendaDayHeading } from './agenda-day-heading';
import { AgendaDayRows } from './agenda-day-rows';
import type { RowOptions } from './row-options';

/** The block that shows a day. */
export type DaysRefs = RefObject<Map<CalendarDate, HTMLElement>>;

interface AgendaDayProps {
  day: AgendaDayEntry;
  today: CalendarDate;
  isFirst: boolean;
  isSelected: boolean;
  link: ReactNode;
  options: RowOptions;
  pastEventBarTestId?: string;
  daysRefs?: DaysRefs;
}

export function AgendaDay({
  day,
  today,
  isFirst,
  isSelected,
  link,
  options,
  pastEventBarTestId,
  daysRefs,
}: AgendaDayProps) {
  const { date, toDate } = day;
  // Must stay stable between renders, or React would detach and attach the ref each time.
  const register = useCallback(
    (block: HTMLElement) => {
      // A run from the 3rd to the 5th puts three keys in the map, all leading to the same element.
      // A single day gives one key.
      const days = listDays({ from: date, to: toDate ?? date });
      for (const one of days) daysRefs?.current.set(one, block);
      // React calls this when the block goes away or the dates change, so the map keeps no removed
      // elements under these days.
      return () => {
        for (const one of days) daysRefs?.current.delete(one);
      };
    },
    [date, toDate, daysRefs],
  );

  return (
    <AgendaBlock
      ref={register}
      testId={`date-${readDay(date).date}`}
      headingStays
      hasReducedOffset={isFirst && !HIDE_DATE_PICKER_IN_TOUCH_VIEWS}
      heading={<AgendaDayHeading date={date} toDate={toDate} today={today} isSelected={isSelected} />}
      link={link}
    >
      <AgendaDayRows day={day} options={options} pastEventBarTestId={pastEventBarTestId} />
    </AgendaBlock>
  );
}
