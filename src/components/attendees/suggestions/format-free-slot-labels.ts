/*
 * Turns free slots into the texts of their buttons and leaves a day out where the reader already
 * knows it. Each slot is labelled with a look at the one before it, so the slots must come in the
 * order in which they are shown.
 */
import { format, isSameDay } from 'date-fns';
import { formatShortTime } from '@/config/date-texts';
import type { Interval } from '@/foundation/dates';
import { EM_DASH } from '@/foundation/messages';
import { capitalize } from '@/foundation/text';

const formatFull = (date: Date) => capitalize(format(date, 'EEEEEE, d MMM H:mm'));
const isWithin = ({ from, to }: Interval, day: Date) => isSameDay(from, day) && isSameDay(to, day);

function formatSlot({ from, to }: Interval, knownDay: Date): string {
  const start =
    isSameDay(from, knownDay) || isSameDay(to, knownDay) ? formatShortTime(from) : formatFull(from);
  // The end names its day only when the slot runs past midnight, as in 23:30 to 0:30 of the next
  // day.
  return `${start} ${EM_DASH} ${isSameDay(from, to) ? formatShortTime(to) : formatFull(to)}`;
}

/** A day is named unless it is today, or the slot before has named it. */
export function formatFreeSlotLabels(slots: readonly Interval[], today: Date): string[] {
  return slots.map((slot, index) => {
    const previous = slots[index - 1];
    // Both slots must lie inside one day. After a slot that crosses midnight the known day falls
    // back to today, and the next label is written in full again.
    const continuesDay = previous && isWithin(previous, previous.from) && isWithin(slot, previous.from);
    return formatSlot(slot, continuesDay ? previous.from : today);
  });
}
