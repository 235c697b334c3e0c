/*
 * Lists the days of drafts inside the scroll element of the screen and opens at the nearest day.
 * That day is found by comparing date strings, and its heading gets the ref that the scroll effect
 * reads. A click on a row opens the create form with the uid of the draft.
 */
import { useEffect, useRef } from 'react';
import { getScrollElement, SCROLL_ELEMENT_ID, useOpenCreateEventForm } from '@/ui/screen';
import { DraftDay } from './draft-day';
import type { DraftRow, DraftsOfDay } from './draft-rows';
import styles from './drafts.module.css';
import { sendDraftStatistic } from './send-draft-statistic';

interface DraftListProps {
  days: readonly DraftsOfDay[];
  /** The date string of the day to open at. */
  nearestDay: string | null;
}

export function DraftList({ days, nearestDay }: DraftListProps) {
  const openCreateForm = useOpenCreateEventForm();
  const nearestHeader = useRef<HTMLHeadingElement>(null);

  // Runs again only when nearestDay changes, so other changes to the drafts leave the scroll
  // position alone.
  useEffect(() => {
    if (!nearestDay) return;
    const frame = requestAnimationFrame(() =>
      getScrollElement()?.scrollTo({ top: nearestHeader.current?.offsetTop }),
    );
    // Without this, a frame still pending could scroll after the list has gone.
    return () => cancelAnimationFrame(frame);
  }, [nearestDay]);

  const openDraft = ({ initialEvent }: DraftRow) => {
    sendDraftStatistic('edit_draft');
    openCreateForm({ draftUid: initialEvent.draftUid });
  };

  return (
    <div id={SCROLL_ELEMENT_ID} className={styles.list}>
      {days.map(([timed, fullDay]) => {
        // A day with only full-day drafts has no timed[0], so its date comes from the first
        // full-day row.
        const date = (timed[0] ?? fullDay[0])?.fromDate;
        return (
          date && (
            <DraftDay
              key={date.toDateString()}
              date={date}
              currentAndFutureEvents={timed}
              fullDayEvents={fullDay}
              onEventClick={openDraft}
              headerRef={date.toDateString() === nearestDay ? nearestHeader : undefined}
            />
          )
        );
      })}
    </div>
  );
}
