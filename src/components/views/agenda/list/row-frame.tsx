/*
 * Turns a row's data into the common row control, for timed and full-day events alike. What
 * differs between the two comes in as props and passes through untouched, while the title, answer,
 * attendees and buttons are worked out here.
 */
import type { MouseEventHandler, ReactNode } from 'react';
import type { AgendaRow as Row } from '@/client/agenda-rows';
import { AgendaAttendees, AgendaRow } from '@/components/controls';
import { AttendeeStatus } from '@/config';
import { CallButton } from './call-button';
import styles from './row.module.css';
import type { RowOptions } from './row-options';
import { getAnswerText, getRowTitle } from './row-texts';

interface RowFrameProps {
  row: Row;
  options: RowOptions;
  isFullDay?: boolean;
  isPast?: boolean;
  /** The column on the left. */
  time: ReactNode;
  /** An icon in it needs the class `titleIcon`. */
  beforeTitle?: ReactNode;
  details: string;
  testId?: string;
  onClick: MouseEventHandler<HTMLElement>;
}

/** What timed and full-day rows share. */
export function RowFrame({ row, options, ...rest }: RowFrameProps) {
  // Renamed with a capital, because JSX takes a lowercase name for an HTML tag.
  const { reactButtons: ReactButtons, onCallClick } = options;
  // `onCallClick` is called while drawing and returns the real click handler, so nothing opens
  // until the tap. A call button needs both the flag and a link.
  return (
    <AgendaRow
      isHighlighted={row.highlighted}
      isCrossedOut={row.titleTextStyle === 'crossedOut' || row.eventStatus === AttendeeStatus.DECLINED}
      title={getRowTitle(row)}
      description={getAnswerText(row)}
      attendees={row.attendees && row.attendees.avatars.length > 0 && <AgendaAttendees {...row.attendees} />}
      {...rest}
    >
      {row.showReactButtons && (
        <div className={styles.buttons}>
          <ReactButtons event={row} />
        </div>
      )}
      {row.showCallButton && row.call && (
        <div className={styles.buttons}>
          <CallButton onClick={onCallClick(row.call, row.uid)} />
        </div>
      )}
    </AgendaRow>
  );
}
