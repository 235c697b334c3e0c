import { HIDE_DATE_PICKER_IN_TOUCH_VIEWS } from '@/config/constants';
import type { CalendarDate } from '@/foundation/dates';
import { SkeletonList } from '@/ui/elements';
import { useToday } from '@/ui/view-state';
import { AgendaBlock } from '../list/agenda-block';
import { AgendaDayHeading } from '../list/agenda-day-heading';
import styles from './agenda-page.module.css';

interface AgendaSkeletonProps {
  date: CalendarDate;
  /** The day begins the list. */
  isFirst: boolean;
}

/** The chosen day as the list will open at it: its heading is known, and the rows come where theirs wait. */
export function AgendaSkeleton({ date, isFirst }: AgendaSkeletonProps) {
  return (
    <AgendaBlock
      hasReducedOffset={isFirst && !HIDE_DATE_PICKER_IN_TOUCH_VIEWS}
      heading={<AgendaDayHeading date={date} today={useToday()} isSelected />}
    >
      <SkeletonList className={styles.rows} itemClassname={styles.row} count={3} lines={2} withAvatar />
    </AgendaBlock>
  );
}
