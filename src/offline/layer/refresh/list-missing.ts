import {
  type EventRecord,
  makeOid,
  type OfflineLogger,
  type ServerEvent,
  toRecords,
} from '@/offline/backend';

/**
 * What the copy lacks of events that the screens have had. These know no series by its rule: until a sync brings that, each
 * time is kept as if somebody had changed it by itself.
 */
export function listMissing(
  shown: readonly ServerEvent[],
  copies: readonly EventRecord[],
  logger: OfflineLogger,
): EventRecord[] {
  const isMissing = ({ oid, uid, calendarID, isVirtual, updatedAt }: EventRecord) => {
    if (isVirtual) return !copies.some((copy) => [oid, makeOid(uid, calendarID, null)].includes(copy.oid));
    const known = copies.find((copy) => copy.oid === oid);
    return !known || Date.parse(known.updatedAt) < Date.parse(updatedAt);
  };
  return toRecords(shown, logger)
    .filter(isMissing)
    .map((record) => ({ ...record, isVirtual: false }));
}
