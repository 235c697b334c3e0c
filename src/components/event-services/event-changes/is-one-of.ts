/*
 * Turns a change into a test for cached events: the calendar must be the same, and the event's own
 * reach must lie inside that of the change.
 */
import type { Reference } from '@apollo/client/core';
import type { CachedEventTest } from '@/client/graphql';
import type { DeleteEventInput } from '@/client/graphql/documents';
import { getReach, isInside } from '@/ui/changes';

/** Finds in the cache the times that a change is about. */
export function isOneOf(changed: DeleteEventInput): CachedEventTest {
  // Worked out once here, as the returned test may run for many events.
  const reach = getReach(changed, changed.recurrenceRange);
  return (event, readField) => {
    const uid = readField<string>('uid', event) ?? '';
    const time = { uid, recurrenceID: readField<string>('recurrenceID', event) };
    const calendar = readField('uid', readField<Reference>('calendar', event));
    return calendar === changed.calendar && isInside(getReach(time), reach);
  };
}
