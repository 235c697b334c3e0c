/*
 * Shows the calendars offered to the user and lets them accept or decline the ticked ones. The
 * selection, the running answer and the sending live in useUnacceptedCalendarsReaction; this
 * component draws their state and passes clicks back. It disappears when no offers are left.
 */
import { useState } from 'react';
import type { ListedCalendar } from '@/client/models';
import { CalendarReactionStatus } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { Button, ButtonGroup } from '@/kit';
import { AppHeadline, SecondaryButton } from '@/ui/elements';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import cardStyles from '../sidebar-card.module.css';
import { UnacceptedCalendarField } from './unaccepted-calendar-field';
import styles from './unaccepted-calendars.module.css';
import { useTooltipMaxWidth } from './use-tooltip-max-width';
import { useUnacceptedCalendarsReaction } from './use-unaccepted-calendars-reaction';

/**
 * The same values serve as the argument of react and as the test for the loading mark.
 */
const { ACCEPT, DECLINE } = CalendarReactionStatus;

/** The calendars that other people offer to the user. */
export function UnacceptedCalendars({ calendars }: { calendars: readonly ListedCalendar[] }) {
  // Called with the current offers on every render, an empty list included, so the hook has to
  // cope with having none.
  const { selectedUids, pendingStatus, toggle, react } = useUnacceptedCalendarsReaction(calendars);
  // A state setter used as a ref. When the first offer arrives the rows are mounted, the setter
  // stores their element and the next render hands it to the width hook; when the card goes, it is
  // set back to null.
  const [rows, setRows] = useState<HTMLElement | null>(null);
  useTooltipMaxWidth(rows);
  // Must stay below the hooks. React needs the same hooks in the same order on each render, and
  // the list can go from empty to filled and back while this component stays mounted.
  if (calendars.length === 0) return null;
  // Turns to true as soon as answers leave one offer, and the checkbox then vanishes from the
  // remaining row.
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
            onToggle={isSingle ? undefined : toggle}
          />
        ))}
      </div>
      <ButtonGroup gap="s" stretched>
        <Button
          size="l"
          stretched
          loading={pendingStatus === ACCEPT}
          onClick={() => react(ACCEPT)}
          {...getTestIdProps('unaccepted-calendars-submit-button')}
        >
          {formatMessage(messages.accept)}
        </Button>
        <SecondaryButton
          stretched
          loading={pendingStatus === DECLINE}
          onClick={() => react(DECLINE)}
          {...getTestIdProps('unaccepted-calendars-decline-button')}
        >
          {formatMessage(messages.decline)}
        </SecondaryButton>
      </ButtonGroup>
    </section>
  );
}
