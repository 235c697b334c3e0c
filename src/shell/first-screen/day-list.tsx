/*
 * Draws the events of one day as a list, or what stands in for it: skeleton rows while nothing is
 * known, an alert with a retry button after a failed load, a picture and a line of text for an
 * empty day. `DayList` chooses among these from `events` and `isFailed` alone and keeps no state.
 * Rows are sorted as they are drawn, and their times are cut to the day shown.
 */
import { addDays, format, max, min } from 'date-fns';
import type { CSSProperties } from 'react';
import { ensureDate, toTimestamp } from '@/foundation/dates';
import { formatMessage, type Message } from '@/foundation/messages';
import { Button, Footnote, Headline, Skeleton, Subhead, Text } from '@/kit';
import { Icon24Calendar, Icon24Error } from '@/kit/icons';
import styles from './day-list.module.css';
import type { DayEvent } from './use-day-events';

const messages = {
  fullDay: { id: 'firstScreen.fullDay', defaultMessage: 'Весь день' },
  empty: { id: 'firstScreen.empty', defaultMessage: 'На этот день ничего не запланировано' },
  failed: { id: 'firstScreen.failed', defaultMessage: 'Не удалось загрузить события' },
  retry: { id: 'firstScreen.retry', defaultMessage: 'Повторить' },
  loading: { id: 'firstScreen.loading', defaultMessage: 'Загружаем события' },
} satisfies Record<string, Message>;

interface DayListProps {
  /**
   * Midnight at the start of the day: `Times` takes it as the lower bound, and one day later as
   * the upper.
   */
  day: Date;
  events: readonly DayEvent[] | undefined;
  isFailed: boolean;
  onRetry: () => void;
}

export function DayList({ day, events, isFailed, onRetry }: DayListProps) {
  // Known events win over a failure: after a failed refresh the old list stays, and the alert
  // appears only when there is nothing to show.
  if (!events) return isFailed ? <LoadFailure onRetry={onRetry} /> : <LoadingRows />;
  if (!events.length) {
    return (
      <div className={styles.message}>
        <Icon24Calendar width={40} height={40} className={styles.picture} />
        <Text>{formatMessage(messages.empty)}</Text>
      </div>
    );
  }
  // Sorted in a copy, since `sort` works in place and the array is a readonly prop. The key takes
  // in the recurrence, so that repeats which share a `uid` stay apart.
  return (
    <ul className={styles.list}>
      {[...events].sort(byStart).map((event) => (
        <EventRow key={`${event.calendar.uid} ${event.uid} ${event.recurrenceID}`} day={day} event={event} />
      ))}
    </ul>
  );
}

function EventRow({ day, event }: { day: Date; event: DayEvent }) {
  const { title, calendar, location } = event;
  // A property, so that the style sheet decides what is drawn in the calendar's colour.
  const style = { '--calendar-color': calendar.color } as CSSProperties;
  // An empty or absent location description gives way to the calendar's title.
  return (
    <li className={styles.event} style={style}>
      <Times day={day} event={event} />
      <div className={styles.text}>
        <Headline className={styles.title}>{title}</Headline>
        <Footnote className={styles.place}>{location?.description || calendar.title}</Footnote>
      </div>
    </li>
  );
}

/** Of an event that goes on over midnight, the part that lies in the day. */
function Times({ day, event }: { day: Date; event: DayEvent }) {
  if (event.fullDay) return <Footnote className={styles.times}>{formatMessage(messages.fullDay)}</Footnote>;
  // An event from 22:00 the day before to 01:30 shows 00:00 and 01:30. One that runs on past the
  // next midnight ends at 00:00.
  const from = max([ensureDate(event.from), day]);
  const to = min([ensureDate(event.to), addDays(day, 1)]);
  return (
    <div className={styles.times}>
      <Subhead weight="2">{format(from, 'HH:mm')}</Subhead>
      <Footnote className={styles.end}>{format(to, 'HH:mm')}</Footnote>
    </div>
  );
}

function LoadFailure({ onRetry }: { onRetry: () => void }) {
  return (
    <div className={styles.message} role="alert">
      <Icon24Error width={40} height={40} className={styles.picture} />
      <Text>{formatMessage(messages.failed)}</Text>
      <Button size="m" mode="secondary" onClick={onRetry}>
        {formatMessage(messages.retry)}
      </Button>
    </div>
  );
}

function LoadingRows() {
  // The widths serve as keys too, so no two may be equal.
  return (
    <div className={styles.list} role="progressbar" aria-label={formatMessage(messages.loading)}>
      {['70%', '45%', '60%', '50%'].map((width) => (
        <div key={width} className={styles.event}>
          <Skeleton className={styles.times} height={16} />
          <Skeleton width={width} height={16} />
        </div>
      ))}
    </div>
  );
}

/** Whole days first. */
function byStart(a: DayEvent, b: DayEvent): number {
  // A whole day against a timed event gives 0 - 1 = -1 and goes first. Two of a kind give 0, and
  // `||` moves on to the difference of their starts.
  return Number(b.fullDay) - Number(a.fullDay) || toTimestamp(a.from) - toTimestamp(b.from);
}
