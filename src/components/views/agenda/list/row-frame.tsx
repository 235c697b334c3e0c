import type { MouseEventHandler, ReactNode } from 'react';
import type { AgendaRow } from '@/client/agenda-rows';
import { getTestIdProps } from '@/client/test-attributes';
import { AgendaAttendees } from '@/components/controls';
import { AttendeeStatus } from '@/config';
import { activateByKeyboard, classNames } from '@/kit';
import { CallButton } from './call-button';
import styles from './row.module.css';
import type { RowOptions } from './row-options';
import { getAnswerText, getRowTitle } from './row-texts';

interface RowFrameProps {
  row: AgendaRow;
  options: RowOptions;
  /** The column on the left. */
  time: ReactNode;
  beforeTitle?: ReactNode;
  details: string;
  className?: string;
  testId?: string;
  onClick: MouseEventHandler<HTMLElement>;
}

/** What timed and full-day rows share. The buttons stand beside the part that opens the event, not inside it. */
export function RowFrame({
  row,
  options,
  time,
  beforeTitle,
  details,
  className,
  testId,
  onClick,
}: RowFrameProps) {
  const { reactButtons: ReactButtons, onCallClick } = options;
  const isCrossedOut = row.titleTextStyle === 'crossedOut' || row.eventStatus === AttendeeStatus.DECLINED;

  return (
    <li
      className={classNames(styles.row, row.highlighted && styles.highlighted, className)}
      {...getTestIdProps(testId)}
    >
      {/* biome-ignore lint/a11y/useSemanticElements: screens ignore taps on button elements inside a row. */}
      <div
        role="button"
        tabIndex={0}
        className={styles.summary}
        aria-description={getAnswerText(row)}
        onClick={onClick}
        onKeyDown={activateByKeyboard}
      >
        {time}
        <div className={classNames(styles.texts, isCrossedOut && styles.crossedOut)}>
          <div className={styles.title}>
            {beforeTitle}
            {getRowTitle(row)}
          </div>
          {details && (
            <div className={styles.details} {...getTestIdProps('agenda-event-location')}>
              {details}
            </div>
          )}
        </div>
        {row.attendees && row.attendees.avatars.length > 0 && <AgendaAttendees {...row.attendees} />}
      </div>
      {row.showReactButtons && ReactButtons && (
        <div className={styles.buttons}>
          <ReactButtons event={row} />
        </div>
      )}
      {row.showCallButton && row.call && (
        <div className={styles.buttons}>
          <CallButton onClick={onCallClick?.(row.call, row.uid)} />
        </div>
      )}
    </li>
  );
}
