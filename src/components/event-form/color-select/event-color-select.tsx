/*
 * Lets the user pick an event's colour and shows the current one on the button itself. A token
 * chosen in the palette goes to the parent through onChange and comes back as selectedColor; only
 * whether the palette is open is kept here. An empty token leaves the calendar's colour, set
 * through CSS variables, while any other is turned into a class. Opening and choosing are both
 * reported, with the form's mode in the event's name.
 */
import { type MouseEvent, memo, useState } from 'react';
import {
  COLOR_MARK_ACTIVE_OPACITY,
  EventColorSelectOverlay,
  getEventBackground,
  getEventColorClassName,
  getEventColorDataAttributes,
  getEventTextColor,
} from '@/components/event-colors';
import type { EventFormMode } from '@/components/form-model';
import { AttendeeStatus } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { classNames, Popover, type StyleWithVariables } from '@/kit';
import { Icon20Dropdown } from '@/kit/icons';
import { getVexor } from '@/telemetry/radar';
import { useBackToClose } from '@/ui/native';
import { getTestIdProps } from '@/ui/test-attributes';
import { useAppearance } from '@/ui/theme';
import { messages } from '../messages';
import styles from './event-color-select.module.css';

interface EventColorSelectProps {
  formMode: EventFormMode;
  /** A token of the palette; empty while the event has its calendar's colour. */
  selectedColor: string;
  calendar: { color: string };
  onChange: (token: string) => void;
}

/** A button that looks like the event's card and opens the palette. */
export const EventColorSelect = memo(function EventColorSelect({
  formMode,
  selectedColor,
  calendar,
  onChange,
}: EventColorSelectProps) {
  const [isOpen, setIsOpen] = useState(false);
  const appearance = useAppearance();
  useBackToClose(isOpen, () => setIsOpen(false));

  // The popover reports both directions here, but only an opening is sent to the statistics. A
  // choice closes the palette directly, without passing through this handler.
  const handleShownChange = (isShown: boolean) => {
    if (isShown) getVexor().send(`${formMode}_click_color_event`);
    setIsOpen(isShown);
  };
  const choose = (event: MouseEvent, token: string) => {
    event.preventDefault();
    // React events climb the component tree even out of a portal, so without this the click could
    // also reach handlers around the select.
    event.stopPropagation();
    // An empty token, the choice of the calendar's colour, is reported as '000'.
    getVexor().send(`${formMode}_choice_color_event`, { dwh: { color: token || '000' } });
    onChange(token);
    setIsOpen(false);
  };

  // The status is fixed at ACCEPTED, so the chip looks the same whatever the user has answered to
  // the event.
  const calendarColors: StyleWithVariables = {
    '--backgroundColor': getEventBackground({
      calendarColor: calendar.color,
      appearance,
      eventStatus: AttendeeStatus.ACCEPTED,
    }),
    '--textColor': getEventTextColor(calendar.color, appearance),
  };
  // An empty token gives an empty class here and the calendar's variables in the chip's style; any
  // other token gives a class and no variables. The two sources of colour are thus not mixed.
  const colorClass =
    selectedColor && getEventColorClassName(selectedColor, appearance, COLOR_MARK_ACTIVE_OPACITY);

  return (
    <Popover
      shown={isOpen}
      onShownChange={handleShownChange}
      placement="bottom-end"
      offsetByMainAxis={0}
      role="dialog"
      aria-label={formatMessage(messages.eventColor)}
      content={
        <EventColorSelectOverlay withDefaultColor activeCells={[selectedColor]} handleClickOnColor={choose} />
      }
    >
      <button
        type="button"
        className={styles.button}
        {...getTestIdProps('change-event-color-button')}
        {...getEventColorDataAttributes(selectedColor)}
      >
        <span
          className={classNames(styles.chip, colorClass)}
          style={selectedColor ? undefined : calendarColors}
        >
          {formatMessage(messages.eventColor)}
          <Icon20Dropdown className={classNames(styles.chevron, isOpen && styles.turned)} />
        </span>
      </button>
    </Popover>
  );
});
