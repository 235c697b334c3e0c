import type { Ref } from 'react';
import { AppText } from '@/client/ui';
import { formatDayMonth, getDayOfWeekOrRelative } from '@/config/date-texts';
import { NBSP } from '@/foundation/messages';
import { DraftEvent, type DraftEventProps, DraftFullDayEvent } from './draft-events';
import type { DraftRow } from './draft-rows';
import styles from './drafts.module.css';

interface DraftDayProps {
  date: Date;
  currentAndFutureEvents: readonly DraftRow[];
  fullDayEvents: readonly DraftRow[];
  onEventClick: DraftEventProps['onClick'];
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
    <section>
      <h2 ref={headerRef} className={styles.header}>
        <AppText weight="1">{formatDayMonth(date) + NBSP}</AppText>
        <AppText secondary weight="2">
          {getDayOfWeekOrRelative(date)}
        </AppText>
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
