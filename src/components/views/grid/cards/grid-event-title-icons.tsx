/*
 * Decides which icon stands before an event's title and draws it at a size that fits the card. The
 * decision is a plain function apart from the component, because the title must also know whether
 * an icon will take room on its line.
 */
import { DURATION_15_MIN } from '@/components/controls';
import { isFullEventObject, isOnlyAttendeeDeclined, isTaskCalendarEvent } from '@/components/event-services';
import { attendeesFromConnection, EVENT_FORM_TEST_IDS } from '@/components/form-model';
import { EVENT_DECLINE_NOTIFICATION_ENABLED } from '@/config/constants';
import { classNames, type SpriteIconComponent } from '@/kit';
import { Icon24CalendarCheck, Icon24Declined } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import type { GridEventData } from '../grid-event-data';
import { getEventTitleClass } from './card-status';
import { getWholeMinutes } from './card-times';
import styles from './grid-event-title-icons.module.css';

const GridEventTitleIconSize = { SMALL: 0, DEFAULT: 1, TOUCH: 2 } as const;
type GridEventTitleIconSize = (typeof GridEventTitleIconSize)[keyof typeof GridEventTitleIconSize];

/**
 * Indexed by the values of `GridEventTitleIconSize`, so the order must match them: SMALL (0) gives
 * 10, TOUCH (2) gives 16.
 */
const PIXELS_BY_SIZE = [10, 12, 16] as const;

interface TitleIcon {
  Drawing: SpriteIconComponent;
  testId?: string;
}

/**
 * Gives one icon at most. A task is tested first, so it never gets the mark of a declined guest.
 */
export function getTitleIcons(event: GridEventData): TitleIcon[] {
  if (isTaskCalendarEvent(event)) return [{ Drawing: Icon24CalendarCheck }];
  if (hasOnlyGuestDeclined(event))
    return [{ Drawing: Icon24Declined, testId: EVENT_FORM_TEST_IDS.TITLE_ALL_DECLINE_ICON }];
  return [];
}

function hasOnlyGuestDeclined(event: GridEventData): boolean {
  // The attendee list is built only after these checks pass, which spares the work for events
  // without attendees or with partial data.
  if (!EVENT_DECLINE_NOTIFICATION_ENABLED || !event.attendeesConnection || !isFullEventObject(event))
    return false;
  return isOnlyAttendeeDeclined(attendeesFromConnection(event.attendeesConnection, event.organizer?.email));
}

function GridEventTitleIcon({ Drawing, testId, size }: TitleIcon & { size: GridEventTitleIconSize }) {
  return <Drawing width={PIXELS_BY_SIZE[size]} height={PIXELS_BY_SIZE[size]} {...getTestIdProps(testId)} />;
}

interface GridEventTitleIconsProps {
  event: GridEventData;
  isSmallEvent?: boolean;
  isMonth?: boolean;
  isTouch?: boolean;
}

/** Marks a task, or a meeting whose only guest will not come. */
export function GridEventTitleIcons({
  event,
  isSmallEvent,
  isMonth = false,
  isTouch,
}: GridEventTitleIconsProps) {
  const icons = getTitleIcons(event);
  if (!icons.length) return null;

  // With `??` an explicit `false` from the caller wins over the duration. Without a value, a card
  // in the month is never small, and elsewhere the whole length of the event decides, not the part
  // that one day shows.
  const isSmall = isSmallEvent ?? (!isMonth && getWholeMinutes(event) <= DURATION_15_MIN);
  // The size for a mouse. `isTouch` overrides it below, though the `small` class of the row stays.
  const pointerSize = isSmall ? GridEventTitleIconSize.SMALL : GridEventTitleIconSize.DEFAULT;
  return (
    <span
      className={classNames(
        styles.row,
        isSmall && styles.small,
        isTouch && styles.touch,
        event.fullDay && styles.fullDay,
        getEventTitleClass(event, isMonth),
      )}
    >
      {icons.map((icon) => (
        <GridEventTitleIcon
          key={icon.Drawing.displayName}
          {...icon}
          size={isTouch ? GridEventTitleIconSize.TOUCH : pointerSize}
        />
      ))}
    </span>
  );
}
