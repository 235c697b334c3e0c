/*
 * Draws the card of offered calendars with its accept and decline buttons, leaving the selection
 * and the answer to the parent. Ticks go up through onToggle and the answer through onReact, and
 * the results come back as selectedUids and pendingStatus.
 */
import { useState } from 'react';
import { CalendarReactionStatus } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { Button, ButtonGroup } from '@/kit';
import { AppHeadline } from '@/ui/elements';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import cardStyles from '../sidebar-card.module.css';
import type { OfferedCalendar } from './offered-calendar';
import { UnacceptedCalendarField } from './unaccepted-calendar-field';
import styles from './unaccepted-calendars.module.css';
import { useTooltipMaxWidth } from './use-tooltip-max-width';

/**
 * Short names for the two answers the buttons give and compare with pendingStatus.
 */
const { ACCEPT, DECLINE } = CalendarReactionStatus;

interface UnacceptedCalendarsListProps {
  calendars: readonly OfferedCalendar[];
  /**
   * Matched to the rows by uid; a uid with no row here simply ticks nothing.
   */
  selectedUids: readonly string[];
  /**
   * The answer under way, or null when there is none. It puts the loading mark on the matching
   * button, so the two are never marked at once.
   */
  pendingStatus: CalendarReactionStatus | null;
  /**
   * Not used for a single offer, whose row has no checkbox.
   */
  onToggle: (uid: string) => void;
  /**
   * Gets the status alone; which calendars it covers is for the parent to settle from its
   * selection.
   */
  onReact: (status: CalendarReactionStatus) => void;
}

export function UnacceptedCalendarsList({
  calendars,
  selectedUids,
  pendingStatus,
  onToggle,
  onReact,
}: UnacceptedCalendarsListProps) {
  // Kept in state and not in a plain ref: setting it draws the component again, so the hook below
  // receives the element once it is attached. On the first render it is still null.
  const [rows, setRows] = useState<HTMLElement | null>(null);
  useTooltipMaxWidth(rows);
  // One offer leaves nothing to choose between, so it changes the heading to the singular and
  // drops the checkbox.
  const isSingle = calendars.length === 1;

  return (
    <section className={cardStyles.card}>
      <AppHeadline primary weight="2" Component="h2">
        {formatMessage(isSingle ? messages.offeredOne : messages.offeredMany)}
      </AppHeadline>
      <div ref={setRows} className={styles.rows}>
        {calendars.map((calendar) => (
          <UnacceptedCalendarField
            key={calendar.uid}
            calendar={calendar}
            isChecked={selectedUids.includes(calendar.uid)}
            onToggle={isSingle ? undefined : onToggle}
          />
        ))}
      </div>
      <ButtonGroup gap="s" stretched>
        <Button
          size="l"
          stretched
          loading={pendingStatus === ACCEPT}
          onClick={() => onReact(ACCEPT)}
          {...getTestIdProps('unaccepted-calendars-submit-button')}
        >
          {formatMessage(messages.accept)}
        </Button>
        <Button
          size="l"
          mode="secondary"
          appearance="neutral"
          stretched
          loading={pendingStatus === DECLINE}
          onClick={() => onReact(DECLINE)}
          {...getTestIdProps('unaccepted-calendars-decline-button')}
        >
          {formatMessage(messages.decline)}
        </Button>
      </ButtonGroup>
    </section>
  );
}
