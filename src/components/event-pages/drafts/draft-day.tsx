/*
 * Draws one day of the draft list: a heading with the date and weekday, then one list with the
 * timed drafts ahead of the full-day ones. It neither sorts nor filters, so the rows must arrive
 * in the order in which they are to appear.
 */
import type { Ref } from 'react';
import { formatDayMonth, getDayOfWeekOrRelative } from '@/config/date-texts';
import { NBSP } from '@/foundation/messages';
import { DraftEvent, type DraftEventProps, DraftFullDayEvent } from './draft-events';
import type { DraftRow } from './draft-rows';
import styles from './drafts.module.css';

interface DraftDayProps {
  date: Date;
  currentAndFutureEvents: readonly DraftRow[];
  /**
   * Only the first of these shows the full-day text: for three rows, hideFullDayPlateText is
   * false, true, true.
   */
  fullDayEvents: readonly DraftRow[];
  onEventClick: DraftEventProps['onClick'];
  /**
   * Given only for the day the list opens at, which scrolls to this heading.
   */
  headerRef?: Ref<HTMLHeadingElement>;
}

export function DraftDay({
  date,
  currentAndFutureEvents,
  fullDayEvents,
  onEventClick,
  headerRef,
}: DraftDayProps) {
  return (
    <section className={styles.day}>
      <h2 ref={headerRef} className={styles.header}>
        <span>{formatDayMonth(date) + NBSP}</span>
        <span className={styles.weekday}>{getDayOfWeekOrRelative(date)}</span>
      </h2>
      <ul className={styles.rows}>
        {currentAndFutureEvents.map((event) => (
          <DraftEvent key={event.initialEvent.draftUid} event={event} onClick={onEventClick} />
        ))}
        {fullDayEvents.map((event, index) => (
          <DraftFullDayEvent
            key={event.initialEvent.draftUid}
            event={event}
            hideFullDayPlateText={index > 0}
            onClick={onEventClick}
          />
        ))}
      </ul>
    </section>
  );
}
