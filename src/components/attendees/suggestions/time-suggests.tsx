/*
 * Draws the row of the event form that warns how many attendees are busy and offers free slots as
 * buttons. TimeSuggests splits its props: the count goes to the container with the warning, the
 * rest to the select inside it. A click hands the slot itself to onSelect, and the number of slots
 * offered is reported to the radars from an effect.
 */
import { type ReactNode, useEffect } from 'react';
import { FormField, FormFieldHint } from '@/components/controls';
import type { AttendeesRadars } from '@/components/form-services';
import { FAKE_BUSY_BUTTON } from '@/config/constants';
import { toUserTimezone } from '@/config/user-time';
import type { Interval } from '@/foundation/dates';
import { formatMessage, type Message, NBSP, pluralize } from '@/foundation/messages';
import { Button, classNames } from '@/kit';
import { Icon24Clock } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import { FreeBusyTimeButton } from '../free-busy/free-busy-buttons';
import { messages } from '../messages';
import { ATTENDEES_SELECT_TEXTS } from '../picker/select-texts';
import { formatFreeSlotLabels } from './format-free-slot-labels';
import styles from './suggestions.module.css';

function TimeSuggestsContainer({
  visibleBusyCount: count,
  children,
}: {
  visibleBusyCount: number;
  children: ReactNode;
}) {
  // The noun and the phrase after it are chosen by the same count but separately. The phrase has
  // only two forms, so the second fills both remaining places of pluralize.
  const people = pluralize(count, ...ATTENDEES_SELECT_TEXTS.event.plurals);
  const busy = formatMessage(
    pluralize<Message>(count, messages.busyOne, messages.busyMany, messages.busyMany),
  );
  // With a count of 0 the warning and the negative colour of the icon go, but the children are
  // still drawn.
  return (
    <FormField icon={<Icon24Clock className={classNames(count > 0 && styles.negative)} />}>
      {count > 0 && (
        <div role="status" className={styles.warning} {...getTestIdProps('busy-warning')}>
          {`${count}${NBSP}${people} ${busy}.`}
        </div>
      )}
      {children}
    </FormField>
  );
}

interface FreeTimeSelectProps {
  freeTimeSuggests: readonly Interval[];
  radars: AttendeesRadars;
  /**
   * Adds the free-busy button after the slots, provided that FAKE_BUSY_BUTTON is on too; counts as
   * false when left out.
   */
  isExistFreeBusyButton?: boolean;
  onSelect: (slot: Interval) => void;
}

function FreeTimeSelect({
  freeTimeSuggests,
  radars,
  isExistFreeBusyButton = false,
  onSelect,
}: FreeTimeSelectProps) {
  // Labels are matched to slots by index below, so both must come from the same array. Today is
  // worked out anew on each render.
  const labels = formatFreeSlotLabels(freeTimeSuggests, toUserTimezone());
  // Reports after the first render and again when the list or the radars are replaced, not on
  // other renders. A new array with equal slots counts as a replacement.
  useEffect(() => {
    radars.renderSuggests(freeTimeSuggests.length);
  }, [freeTimeSuggests, radars]);

  // The start of a slot serves as its key, so no two slots may begin at the same moment.
  return (
    <>
      <FormFieldHint>{formatMessage(messages.freeTime)}</FormFieldHint>
      <div className={styles.slots}>
        {freeTimeSuggests.map((slot, index) => (
          <Button
            key={slot.from.getTime()}
            size="m"
            mode="secondary"
            onClick={() => onSelect(slot)}
            {...getTestIdProps('interval-button')}
          >
            {labels[index]}
          </Button>
        ))}
        {FAKE_BUSY_BUTTON && isExistFreeBusyButton && <FreeBusyTimeButton />}
      </div>
    </>
  );
}

export function TimeSuggests({
  visibleBusyCount,
  ...select
}: FreeTimeSelectProps & { visibleBusyCount: number }) {
  return (
    <TimeSuggestsContainer visibleBusyCount={visibleBusyCount}>
      <FreeTimeSelect {...select} />
    </TimeSuggestsContainer>
  );
}
