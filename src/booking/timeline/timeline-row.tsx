/*
 * Draws one strip of meetings and reports a tap on it as a slot. The tap's distance from the
 * strip's left edge is measured against the width of `timesheetEl`, so the strip and that element
 * must share a left edge and a width for the slot to match the hours. The meeting being edited is
 * left out of the strip.
 */
import type { MouseEvent, RefObject } from 'react';
import { TEST_IDS, testIdAttribute } from '../test-attributes';
import { BusySegment } from './busy-segment';
import { isSameBooking } from './meetings';
import { getSlotAt } from './slots';
import styles from './timeline.module.css';
import type { NewBooking, OwnerActions, TimelineMeeting, TimelineZone } from './timeline-records';

interface TimelineRowProps extends TimelineZone, OwnerActions {
  meetings: readonly TimelineMeeting[];
  newBooking?: NewBooking;
  timesheetEl: RefObject<HTMLElement | null>;
  displayTooltipOnMeetingHover?: boolean;
  timelineMeetingRowSegmentHeight?: number;
  onChooseSlot: (slot: number) => void;
}

/** The day of one person or room. */
export function TimelineRow({
  meetings,
  timesheetEl,
  displayTooltipOnMeetingHover,
  timelineMeetingRowSegmentHeight,
  onChooseSlot,
  ...segment
}: TimelineRowProps) {
  const choose = ({ clientX, currentTarget }: MouseEvent) => {
    // `currentTarget` is the strip itself, so a tap on a child still counts from the strip's edge.
    const offsetX = clientX - currentTarget.getBoundingClientRect().left;
    // While the ref holds no element the width is 0, and `getSlotAt` throws.
    onChooseSlot(getSlotAt(offsetX, timesheetEl.current?.getBoundingClientRect().width ?? 0));
  };

  return (
    // biome-ignore lint/a11y: the keyboard moves the event by its box.
    <div className={styles.strip} onClick={choose} {...testIdAttribute(TEST_IDS.row)}>
      <div className={styles.track}>
        {meetings
          .filter((meeting) => !isSameBooking(meeting, segment.newBooking))
          .map((meeting, index) => (
            <BusySegment
              // biome-ignore lint/suspicious/noArrayIndexKey: busy times have no identity, and two may be alike.
              key={index}
              {...segment}
              meeting={meeting}
              height={timelineMeetingRowSegmentHeight}
              displayTooltipOnHover={displayTooltipOnMeetingHover}
            />
          ))}
      </div>
    </div>
  );
}
