/*
 * Draws one taken stretch of time in a row, as a strip placed by time, with an optional tooltip
 * and a second strip over the part that the new event shares with it. The zone props place both
 * strips; one time text serves the first strip's label and the tooltip alike. Clicks in the
 * tooltip and on the mark are stopped, so that they do not reach the row. Letters and copying are
 * left to the host's listeners.
 */
import type { MouseEvent } from 'react';
import { classNames, EllipsisText, IconButton, Link, stopEventPropagation, Tooltip } from '@/kit';
import { Icon16CopyOutline } from '@/kit/icons';
import { dataAttributes, TEST_IDS, testIdAttribute } from '../test-attributes';
import { useBookingI18n } from '../texts/booking-i18n';
import { messages } from '../texts/messages';
import { getSegmentPlace, getTimeAttributes } from './get-segment-props';
import { describeBusyTime, getIntersection } from './meetings';
import styles from './segments.module.css';
import type { NewBooking, OwnerActions, TimelineMeeting, TimelineZone } from './timeline-records';

interface BusySegmentProps extends TimelineZone, OwnerActions {
  meeting: TimelineMeeting;
  newBooking?: NewBooking;
  displayTooltipOnHover?: boolean;
  /**
   * In pixels, for the strip and the mark alike.
   */
  height?: number;
  /**
   * Goes to the strip alone, not to the mark.
   */
  className?: string;
}

function Owner({ email, onSendLetter, onCopyEmail }: OwnerActions & { email: string }) {
  // The default is cancelled before the listener is looked for, so a click does not open the mail
  // program by itself, even when onSendLetter is absent.
  const write = (click: MouseEvent) => {
    click.preventDefault();
    onSendLetter?.(email);
  };
  return (
    <span className={styles.owner}>
      <span className={styles.muted}>{messages.organizer}</span>
      <EllipsisText>
        <Link
          href={`mailto:${email}`}
          className={styles.email}
          onClick={write}
          {...testIdAttribute(TEST_IDS.statusEmail)}
        >
          {email}
        </Link>
      </EllipsisText>
      <IconButton
        label={messages.copyEmail}
        className={styles.copy}
        onClick={() => onCopyEmail?.(email)}
        {...testIdAttribute(TEST_IDS.statusCopyEmail)}
      >
        <Icon16CopyOutline />
      </IconButton>
    </span>
  );
}

/** Time that is taken, with a red mark where the event runs into it. */
export function BusySegment({
  meeting,
  newBooking,
  displayTooltipOnHover = true,
  height = 40,
  className,
  ...props
}: BusySegmentProps) {
  const { i18n } = useBookingI18n();
  // toTimelineMeeting makes end and endTime equal, but they are used apart here: endTime sets the
  // strip's width and the mark's right corners, while end goes into the time attributes.
  const { start, end, endTime, ownerEmail } = meeting;
  const time = describeBusyTime(meeting, props.timezone, i18n);
  // For a meeting from 10:00 to 11:00 and an event from 10:30 to 12:00 the shared part is 10:30 to
  // 11:00. The meeting starts before it, so roundLeft is left off; it ends together with it, so
  // roundRight is given.
  const intersection = getIntersection(meeting, newBooking);

  // Built once, for use inside the tooltip or bare. It takes the tab key only with a tooltip,
  // since without one focus would open nothing.
  const segment = (
    <div
      role="img"
      aria-label={messages.busy + time}
      tabIndex={displayTooltipOnHover ? 0 : undefined}
      className={classNames(styles.busy, className)}
      style={{ ...getSegmentPlace(start, endTime, props), height }}
      {...testIdAttribute(TEST_IDS.status)}
      {...getTimeAttributes(start, end, props)}
      {...dataAttributes({ 'data-test-status': 'busy', 'data-test-owner-email': ownerEmail })}
    />
  );

  return (
    <>
      {displayTooltipOnHover ? (
        <Tooltip
          placement="top-start"
          hoverDelay={[150, 300]}
          maxWidth={500}
          enableInteractive
          // A finger cannot hover: its tap is what opens the tooltip.
          disableCloseAfterClick
          // Next to its segment, so that the tab key leads into it.
          usePortal={false}
          className={styles.tooltip}
          onClick={stopEventPropagation}
          text={
            <>
              <span className={styles.time} {...testIdAttribute(TEST_IDS.statusTime)}>
                <span className={styles.muted}>{messages.busy}</span>
                {time}
              </span>
              {ownerEmail && (
                <Owner email={ownerEmail} onSendLetter={props.onSendLetter} onCopyEmail={props.onCopyEmail} />
              )}
            </>
          }
          {...testIdAttribute(TEST_IDS.statusTooltip)}
        >
          {segment}
        </Tooltip>
      ) : (
        segment
      )}
      {intersection && (
        // biome-ignore lint/a11y: it does nothing but keep a tap from the row.
        <div
          aria-hidden
          className={classNames(
            styles.intersection,
            start >= intersection.from && styles.roundLeft,
            endTime <= intersection.to && styles.roundRight,
          )}
          style={{ ...getSegmentPlace(intersection.from, intersection.to, props), height }}
          onClick={stopEventPropagation}
          {...testIdAttribute(TEST_IDS.status)}
          {...getTimeAttributes(intersection.from, intersection.to, props)}
          {...dataAttributes({ 'data-test-status': 'has-intersection' })}
        />
      )}
    </>
  );
}
