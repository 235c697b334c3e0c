import type { MouseEvent, ReactNode } from 'react';
import { getEventTitle } from '@/client/text';
import { AppSubhead, AppText } from '@/client/ui';
import { AgendaAttendees, AgendaTime } from '@/components/controls';
import { AttendeeStatus } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { classNames } from '@/kit';
import type { DraftRow } from './draft-rows';
import styles from './drafts.module.css';
import { messages } from './messages';

export interface DraftEventProps {
  event: DraftRow;
  onClick: (event: DraftRow, click: MouseEvent) => void;
}

interface RowProps extends DraftEventProps {
  className?: string;
  lead: ReactNode;
  details: string;
}

function Row({ event, onClick, className, lead, details }: RowProps) {
  const { title, attendees, calendarColor } = event;
  return (
    <li className={className}>
      <button type="button" className={styles.row} onClick={(click) => onClick(event, click)}>
        <span className={styles.lead}>{lead}</span>
        <span className={styles.texts}>
          <AppText weight="2" className={styles.title}>
            {getEventTitle(title)}
          </AppText>
          {details && <AppSubhead secondary>{details}</AppSubhead>}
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
      lead={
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
      lead={
        <>
          <span className={classNames(styles.plate, hideFullDayPlateText && styles.blank)}>
            {!hideFullDayPlateText && formatMessage(messages.fullDay)}
          </span>
          <span className={styles.bar} style={{ backgroundColor: event.calendarColor }} />
        </>
      }
      details={event.call ? formatMessage(messages.inCall) : ''}
    />
  );
}
