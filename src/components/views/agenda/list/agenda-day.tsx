import { eachDayOfInterval } from 'date-fns';
import { type ReactNode, type RefObject, useCallback } from 'react';
import type { AgendaDayEntry } from '@/client/agenda-rows';
import { HIDE_DATE_PICKER_IN_TOUCH_VIEWS } from '@/config/constants';
import { AgendaBlock } from './agenda-block';
import { AgendaDayHeading } from './agenda-day-heading';
import { AgendaDayRows } from './agenda-day-rows';
import type { RowOptions } from './row-options';

/** The block that shows a day, by the day's `toDateString()`. */
export type DaysRefs = RefObject<Map<string, HTMLElement>>;

interface AgendaDayProps {
  day: AgendaDayEntry;
  today: Date;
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
  const register = useCallback(
    (block: HTMLElement) => {
      const keys = eachDayOfInterval({ start: date, end: toDate ?? date }).map((one) => one.toDateString());
      for (const key of keys) daysRefs?.current.set(key, block);
      return () => {
        for (const key of keys) daysRefs?.current.delete(key);
      };
    },
    [date, toDate, daysRefs],
  );

  return (
    <AgendaBlock
      ref={register}
      testId={`date-${date.getDate()}`}
      hasReducedOffset={isFirst && !HIDE_DATE_PICKER_IN_TOUCH_VIEWS}
      heading={<AgendaDayHeading date={date} toDate={toDate} today={today} isSelected={isSelected} />}
      link={link}
    >
      <AgendaDayRows day={day} options={options} pastEventBarTestId={pastEventBarTestId} />
    </AgendaBlock>
  );
}
