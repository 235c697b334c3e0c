import type { MouseEventHandler, ReactNode } from 'react';
import { activateByKeyboard, breakLongWords, classNames, getLetterScale } from '@/kit';
import { getTestDataProps, getTestIdProps } from '@/ui/test-attributes';
import styles from './agenda-row.module.css';

interface AgendaRowProps {
  isFullDay?: boolean;
  isPast?: boolean;
  isHighlighted?: boolean;
  isCrossedOut?: boolean;
  /** The column on the left. */
  time: ReactNode;
  beforeTitle?: ReactNode;
  title: string;
  details: string;
  attendees: ReactNode;
  /** What those who cannot see the row's look have to be told. */
  description?: string;
  testId?: string;
  onClick: MouseEventHandler<HTMLElement>;
  /** Buttons. They stand beside the part that opens the event, not inside it. */
  children?: ReactNode;
}

/** One event in a list of days. */
export function AgendaRow(props: AgendaRowProps) {
  const look = [
    props.isFullDay ? styles.fullDay : styles.timed,
    props.isPast && styles.past,
    props.isHighlighted && styles.highlighted,
  ];
  return (
    <li className={classNames(styles.row, ...look)} {...getTestIdProps(props.testId)}>
      {/* biome-ignore lint/a11y/useSemanticElements: screens ignore taps on button elements inside a row. */}
      <div
        role="button"
        tabIndex={0}
        className={styles.summary}
        aria-description={props.description}
        onClick={props.onClick}
        onKeyDown={activateByKeyboard}
      >
        {props.time}
        <div className={classNames(styles.texts, props.isCrossedOut && styles.crossedOut)}>
          <div className={styles.title} style={{ WebkitLineClamp: Math.round(2 * getLetterScale()) }}>
            {props.beforeTitle}
            {breakLongWords(props.title)}
          </div>
          {props.details && (
            <div className={styles.details} {...getTestIdProps('agenda-event-location')}>
              {props.details}
            </div>
          )}
        </div>
        {props.attendees}
      </div>
      {props.children}
    </li>
  );
}

interface AgendaFullDayMarkProps {
  text: string;
  /** The first row shows the text for all of them. Whoever hears the rows hears them one by one. */
  isRepeated: boolean;
  color: string;
}

/** Stands where a timed row has its time. */
export function AgendaFullDayMark({ text, isRepeated, color }: AgendaFullDayMarkProps) {
  return (
    <>
      <span
        className={classNames(styles.plate, isRepeated && styles.repeated)}
        {...getTestIdProps('agenda-event-fullday-plate-text')}
        {...getTestDataProps({ 'data-test-is-visible': !isRepeated || undefined })}
      >
        {text}
      </span>
      <span className={styles.bar} style={{ backgroundColor: color }} />
    </>
  );
}
