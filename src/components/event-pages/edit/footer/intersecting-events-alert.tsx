/*
 * Draws one line that names the first overlapping event, counts the others and, when the first
 * lies in a hidden calendar, names that calendar too. Both titles are shortened to fit, and each
 * showing is reported to telemetry.
 */
import { useEffect } from 'react';
import { formatMessage, NBSP } from '@/foundation/messages';
import { breakLongWords } from '@/kit';
import { Icon24Warning } from '@/kit/icons';
import { getVexor } from '@/telemetry/radar';
import { AppSubhead } from '@/ui/elements';
import { useHiddenCalendarUids } from '@/ui/state';
import { getTestIdProps } from '@/ui/test-attributes';
import { getCalendarTitle, getEventTitle } from '@/ui/text';
import { messages } from '../messages';
import { fitIntersectingTitles } from './fit-intersecting-titles';
import styles from './intersecting-events-alert.module.css';
import type { IntersectingEvent } from './use-intersecting-events';

/** Tells somebody who is about to answer an invitation what else they have at that time. */
export function IntersectingEventsAlert({
  intersectingEvents,
}: {
  intersectingEvents: readonly IntersectingEvent[];
}) {
  // An empty list leaves first undefined and draws nothing; three events give one name and a count
  // of two.
  const [first, ...others] = intersectingEvents;
  const hiddenUids = useHiddenCalendarUids();
  const isShown = Boolean(first);
  // An event of a hidden calendar is nowhere to be seen, so the warning says where it is.
  const namesCalendar = first !== undefined && hiddenUids.includes(first.calendar.uid);

  // Depends on two booleans and not on the list, so a refetched array with the same outcome sends
  // nothing again. Hiding or showing the calendar meanwhile sends the other name.
  useEffect(() => {
    if (isShown) getVexor().send(namesCalendar ? 'event_intersecting_c_show' : 'event_intersecting_show');
  }, [isShown, namesCalendar]);

  if (!first) return null;
  // An empty calendar title takes no room, which leaves the event's title all 40 characters; a
  // long calendar title leaves it 27.
  const { title, calendarTitle } = fitIntersectingTitles(
    getEventTitle(first.title),
    namesCalendar ? getCalendarTitle(first.calendar.title) : '',
  );

  return (
    <div role="status" className={styles.alert} {...getTestIdProps('intersecting-container')}>
      <Icon24Warning width={20} height={20} className={styles.icon} />
      <AppSubhead className={styles.text}>
        {breakLongWords(`${formatMessage(messages.atThisTime, { nbsp: NBSP })}${NBSP}«${title}»`)}
        {namesCalendar && (
          <span {...getTestIdProps('intersecting-calendar')}>
            {breakLongWords(` (${formatMessage(messages.calendar)} «${calendarTitle}»)`)}
          </span>
        )}
        {others.length > 0 && (
          <span {...getTestIdProps('intersecting-and-more')}>
            {` ${formatMessage(messages.andMore, { nbsp: NBSP, length: others.length })}`}
          </span>
        )}
      </AppSubhead>
    </div>
  );
}
