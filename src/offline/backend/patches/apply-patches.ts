/*
 * Changes an event by a list of patches, applied from left to right, each to the result of the one
 * before. Only the final record is given its keys, so a patch need not keep them up to date.
 */
import type { UserMoment } from '../dates/user-moment';
import { toIsoDateTime } from '../dates/zoned-dates';
import { withEventKeys } from '../events/event-keys';
import type { EventRecord } from '../events/event-record';
import { applyPatch } from '../merge/apply-patch';

/**
 * Lists stay whole, since a patch's list replaces the record's own and missing item members would
 * be lost.
 */
type DeepPartial<T> = T extends readonly unknown[]
  ? T
  : T extends object
    ? { [K in keyof T]?: DeepPartial<T[K]> }
    : T;

export type EventPatch = ((record: EventRecord) => EventRecord) | DeepPartial<EventRecord>;

/** The patched event under the keys that its new content gives it. */
export function applyPatches(record: EventRecord, patches: readonly EventPatch[]): EventRecord {
  const { calendarID, calendarType } = record;
  // `calendar` is set from the record's own ID and type first, so patches start from a matching
  // pair.
  const start: EventRecord = { ...record, calendar: { uid: calendarID, type: calendarType } };
  return withEventKeys(patches.reduce<EventRecord>(applyPatch, start));
}

/** As `applyPatches`, and the event counts as changed now. */
export function applyPatchesStamped(
  record: EventRecord,
  patches: readonly EventPatch[],
  { now, timezone }: UserMoment,
): EventRecord {
  // The stamp comes last and so wins over an `updatedAt` from an earlier patch.
  return applyPatches(record, [...patches, { updatedAt: toIsoDateTime(now, timezone) }]);
}
