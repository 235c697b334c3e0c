/*
 * Draws the content of a card embedded in another product: a row for the calendar, then the
 * event's title, then time and icons, the lower parts only for longer events. The embedding state
 * may supply picture, initials and name by calendar uid; the calendar's own title fills in for a
 * missing name or initials. The length is that of the displayed interval, so the title can come
 * and go during a resize.
 */
import { createGlobalStateSelector } from '@/foundation/state';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { Avatar } from '@/kit';
import { embeddedState } from '@/ui/state';
import { countLines, getLineWidth, LINE_HEIGHT_PX, mayHaveBottomRow } from './card-room';
import { getCardDisplayInterval, getWholeMinutes } from './card-times';
import styles from './grid-event.module.css';
import { GridEventIcon } from './grid-event-icon';
import type { GridEventContext } from './grid-event-props';
import { GridEventTime } from './grid-event-time';
import { GridEventTitle } from './grid-event-title';

/**
 * Both limits are exclusive: 45 minutes show the calendar row alone, 46 add the title, and 75
 * still lack the time.
 */
const TITLE_ABOVE_MINUTES = 45;
const TIMES_ABOVE_MINUTES = 75;
const MAX_TITLE_LINES = 3;
const ICON_SIZE = 14;

const selectEventsExtends = createGlobalStateSelector(embeddedState, (state) => state.eventsExtends);

/**
 * Made once for all cards; the two icons do not depend on the event.
 */
const ICONS = [
  <GridEventIcon key="camera" type="camera" size={ICON_SIZE} className={styles.embeddedIcon} />,
  <GridEventIcon key="attach" type="attach" size={ICON_SIZE} className={styles.embeddedIcon} />,
];

/**
 * Splits at single spaces and uses two words at most: "work plan" gives "WP", "work" gives "W",
 * and no title gives an empty string.
 */
function getInitials(title = ''): string {
  const [first = '', second = ''] = title.split(' ');
  return (first.charAt(0) + second.charAt(0)).toUpperCase();
}

/** Inside another product a card leads with its calendar, as that product describes it. */
export function EventContentWithInfo({ card, innerHeight }: { card: GridEventContext; innerHeight: number }) {
  const { event } = card;
  const extension = useGlobalStateSelector(selectEventsExtends)[event.calendar.uid];
  // Whatever is not a string, a missing extension included, becomes empty, so that the `||`
  // fallbacks below apply and no avatar is drawn.
  const [avatar, initials, title] = [extension?.avatar, extension?.initials, extension?.title].map((value) =>
    typeof value === 'string' ? value : '',
  );
  const minutes = getWholeMinutes(getCardDisplayInterval(event, card.resizingInterval));
  // The calendar row takes one line first: an inner height of 58 leaves 42, which holds 2 lines.
  // The result stays between 1 and 3.
  const lines = Math.min(countLines(innerHeight - LINE_HEIGHT_PX, LINE_HEIGHT_PX), MAX_TITLE_LINES);
  const hasTimes = minutes > TIMES_ABOVE_MINUTES && !card.isResizing && mayHaveBottomRow(card, innerHeight);

  return (
    <>
      {!card.disableTopContent && (
        <span className={styles.calendarRow}>
          {avatar && (
            <Avatar size={16} src={avatar} initials={initials || getInitials(event.calendar.title)} />
          )}
          <span className={styles.calendarTitle}>{title || event.calendar.title}</span>
        </span>
      )}
      {!card.disableTopContent && minutes > TITLE_ABOVE_MINUTES && (
        <GridEventTitle event={event} lines={lines} linePx={getLineWidth(card)} />
      )}
      {hasTimes && <GridEventTime card={card} icons={ICONS} className={styles.embeddedTime} />}
    </>
  );
}
