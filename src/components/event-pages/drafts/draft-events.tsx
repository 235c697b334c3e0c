import type { MouseEvent, ReactNode } from 'react';
import { getEventTitle } from '@/client/text';
import { AgendaAttendees, AgendaTime } from '@/components/controls';
import { AttendeeStatus } from '@/config';
import { formatMessage } from '@/foundation/messages';
import type { DraftRow } from './draft-rows';
import styles from './drafts.module.css';
import { messages } from './messages';

export interface DraftEventProps {
  event: DraftRow;
  onClick: (event: DraftRow, click: MouseEvent) => void;
}

interface RowProps extends DraftEventProps {
  className: string | undefined;
  /** The column on the left. */
  time: ReactNode;
  details: string;
}

function Row({ event, onClick, className, time, details }: RowProps) {
  const { title, attendees, calendarColor } = event;
  return (
    <li className={className}>
      <button type="button" className={styles.row} onClick={(click) => onClick(event, click)}>
        {time}
        <span className={styles.texts}>
          <span className={styles.title}>{getEventTitle(title)}</span>
          {details && <span className={styles.details}>{details}</span>}
        </span>
        {attendees && attendees.avatars.length > 0 && (
          <span style={{ color: calendarColor }}>
            <AgendaAttendees {...attendees} />
          </span>
        )}
      </button>
    </li>
  );
}

export function DraftEvent({ event, onClick }: DraftEventProps) {
  const until = formatMessage(messages.until, { to: event.to });
  return (
    <Row
      event={event}
      onClick={onClick}
      className={styles.timed}
      time={
        <AgendaTime
          time={event.from}
          calendarColor={event.calendarColor}
          eventColor={event.color}
          eventStatus={AttendeeStatus.ACCEPTED}
          isPast={false}
        />
      }
      details={event.call ? `${until} ${formatMessage(messages.inCall)}` : until}
    />
  );
}

export function DraftFullDayEvent({
  event,
  onClick,
  hideFullDayPlateText,
}: DraftEventProps & { hideFullDayPlateText?: boolean }) {
  return (
    <Row
      event={event}
      onClick={onClick}
      className={styles.fullDay}
      time={
        <>
          <span className={styles.plate}>{!hideFullDayPlateText && formatMessage(messages.fullDay)}</span>
          <span className={styles.bar} style={{ backgroundColor: event.calendarColor }} />
        </>
      }
      details={event.call ? formatMessage(messages.inCall) : ''}
    />
  );
}
