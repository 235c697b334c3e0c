/*
 * Builds texts from the results of the room check: a warning about partly free rooms, a list of
 * free names, and a place with its trailing names swapped. The auto-append hook passes such lists
 * on as the old and new names, so the list must come out the same way each time to be found again
 * in the place.
 */
import { escapeRegExp } from 'es-toolkit';
import type { Confroom, ConfroomOverlaps } from '@/booking';
import { ConfroomStatus } from '@/booking/confroom-status';
import { formatMessage, NEWLINE, pluralize } from '@/foundation/messages';
import { messages } from '../messages';

export function getPartiallyFreeMessage(statuses: readonly (ConfroomStatus | undefined)[]): string | null {
  const length = statuses.filter((status) => status === ConfroomStatus.PARTIALLY_FREE).length;
  if (length === 0) return null;
  // One busy room is enough for the combined text, which takes no count.
  if (statuses.includes(ConfroomStatus.BUSY)) return formatMessage(messages.busyAndPartiallyFree);
  const confroomsBusy = formatMessage(
    pluralize(length, messages.someDaysOne, messages.someDaysFew, messages.someDaysMany),
  );
  const object = formatMessage(length === 1 ? messages.her : messages.them);
  return [
    formatMessage(messages.busySomeDays, { length, confroomsBusy }),
    formatMessage(messages.freeDatesOnly, { object }),
  ].join(NEWLINE);
}

export function getFreeNames(confrooms: readonly Confroom[], overlaps: ConfroomOverlaps = {}): string {
  // A room without a report counts as free.
  const free = confrooms.filter(
    ({ id }) => (overlaps[id]?.status ?? ConfroomStatus.FREE) === ConfroomStatus.FREE,
  );
  return free.map(({ name }) => name).join(', ');
}

/** The place with other names of rooms at its end. "Lake Baikal" does not end with a room "Baikal". */
export function replaceTrailingNames(place: string, oldNames: string, newNames: string): string {
  // "Hall, Baikal" with "Baikal" replaced by "Ladoga" loses ", Baikal" and becomes "Hall, Ladoga".
  // Escaping keeps brackets or dots in a name from being read as a pattern.
  const rest = place.replace(new RegExp(`(^|,\\s*)${escapeRegExp(oldNames)}$`), '');
  return [rest, newNames].filter(Boolean).join(', ');
}
