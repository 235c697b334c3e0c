import { type ReactNode, useLayoutEffect, useRef, useSyncExternalStore } from 'react';
import { classNames } from '@/kit';
import { messages } from '../texts/messages';
import { getDayWindow } from '../time/day-window';
import { getExactHourOffset } from '../time/zone';
import { cutToWindow } from './meetings';
import { NewBookingSegment } from './new-booking-segment';
import { RowMeta } from './row-meta';
import { chooseSlot, type SlotRules } from './slots';
import styles from './timeline.module.css';
import type { OwnerActions, RowConfroom, ScheduleRow, TimelineClick } from './timeline-records';
import { TimelineRow } from './timeline-row';
import { TimesheetHeader } from './timesheet-header';

/** Under this width a name stands above its strip, which then has the whole screen. */
const STACKED_BELOW = 768;
const STACKED_ROW_HEIGHT = 88;

interface ConfroomTimelineProps extends Omit<SlotRules, 'confroom'>, OwnerActions {
  schedule: readonly ScheduleRow[];
  /** While it is hidden it cannot scroll to the event. */
  isVisible?: boolean;
  isFetching?: boolean;
  isRecurringEvent?: boolean;
  displayTooltipOnMeetingHover?: boolean;
  /** Stands in for an empty schedule. */
  placeholder?: ReactNode;
  className?: string;
  onTimelineClick: (click: TimelineClick) => void;
}

function subscribeToResize(redraw: () => void): () => void {
  window.addEventListener('resize', redraw);
  return () => window.removeEventListener('resize', redraw);
}

/** Once it is shown, only when its start is out of sight: the hours must not run away under a finger. */
function scrollToBox(scroller: HTMLElement, box: HTMLElement, isOpening: boolean): void {
  const offset = box.getBoundingClientRect().left - scroller.getBoundingClientRect().left;
  const isInSight = offset >= 0 && offset + Math.min(box.offsetWidth, 48) <= scroller.clientWidth;
  if (isOpening || !isInSight) scroller.scrollLeft += offset - scroller.clientWidth / 3;
}

/** One day of everybody and every room, with the event laid over it. */
export function ConfroomTimeline({
  schedule,
  isVisible = true,
  isRecurringEvent = false,
  placeholder,
  ...props
}: ConfroomTimelineProps) {
  const { viewDate, timezone, newBooking } = props;
  const isStacked = useSyncExternalStore(subscribeToResize, () => window.innerWidth < STACKED_BELOW);
  const scroller = useRef<HTMLElement>(null);
  const timesheet = useRef<HTMLDivElement>(null);
  const box = useRef<HTMLDivElement>(null);
  const shown = getDayWindow(viewDate, timezone);
  const zone = { timezone, timezoneOffset: getExactHourOffset(shown.from, timezone) };

  const startMs = newBooking?.start.getTime();
  const wasVisible = useRef(false);
  useLayoutEffect(() => {
    if (isVisible && startMs && scroller.current && box.current)
      scrollToBox(scroller.current, box.current, !wasVisible.current);
    wasVisible.current = isVisible;
  }, [isVisible, startMs]);

  // Rooms come after the people: with a few guests, the one just chosen would be out of sight.
  const shownRooms = isVisible ? schedule.filter(({ label }) => label === 'confroom').length : 0;
  useLayoutEffect(() => {
    const element = scroller.current;
    if (shownRooms === 0 || !element) return;
    // It reports at once, and again when the note about a busy room takes the place of the last row.
    const observer = new ResizeObserver(() => {
      element.scrollTop = element.scrollHeight;
    });
    observer.observe(element);
    return () => observer.disconnect();
  }, [shownRooms]);

  const choose = (slot: number, confroom?: RowConfroom) => {
    const click = chooseSlot(slot, { ...props, confroom });
    if (click) props.onTimelineClick(click);
  };

  return (
    <section
      ref={scroller}
      aria-label={messages.timeline}
      className={classNames(styles.timeline, isStacked && styles.stacked, props.className)}
    >
      <div className={styles.sheet}>
        <div className={styles.grid}>
          <TimesheetHeader ref={timesheet} date={viewDate} {...zone} />
          {newBooking && (
            <div className={styles.overlay}>
              <NewBookingSegment
                ref={box}
                {...newBooking}
                {...zone}
                scheduleLength={schedule.length}
                rowHeight={isStacked && schedule.length > 0 ? STACKED_ROW_HEIGHT : undefined}
                onChooseSlot={choose}
              />
            </div>
          )}
        </div>
        <ul className={styles.rows}>
          {schedule.map(({ id, meetings, confroom, ...meta }) => (
            <li key={`${meta.label} ${id}`} className={styles.row}>
              <div className={styles.meta}>
                <RowMeta {...meta} showDaysLimit={isRecurringEvent} />
              </div>
              <TimelineRow
                {...zone}
                meetings={cutToWindow(meetings, shown)}
                newBooking={newBooking}
                timesheetEl={timesheet}
                displayTooltipOnMeetingHover={props.displayTooltipOnMeetingHover}
                onChooseSlot={(slot) => choose(slot, confroom)}
                onSendLetter={props.onSendLetter}
                onCopyEmail={props.onCopyEmail}
              />
            </li>
          ))}
        </ul>
      </div>
      {schedule.length === 0 && !props.isFetching && placeholder && (
        <p className={styles.placeholder}>{placeholder}</p>
      )}
    </section>
  );
}
