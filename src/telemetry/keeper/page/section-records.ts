import { tryOr } from '@/foundation/functions';
import { hasKeys } from '@/foundation/guards';

/** A stay in a section of the app; times are in seconds since 1970. */
export interface SectionRecord {
  user_id: string;
  section: string;
  last_duration_update_timestamp: number;
  duration_sec: number;
  /** When counting began in the page that made the record. */
  open_timestamp: number;
  max_session_pause: number;
}

const storageKey = '@korvalo-core/dashboard:timespent_sections';

function isSectionRecord(value: unknown): value is SectionRecord {
  return hasKeys(
    value,
    'user_id',
    'section',
    'last_duration_update_timestamp',
    'duration_sec',
    'open_timestamp',
    'max_session_pause',
  );
}

/** Nothing when there is no list, or one that somebody else has written. */
export function readSectionRecords(): SectionRecord[] | undefined {
  const stored = tryOr((): unknown => JSON.parse(localStorage.getItem(storageKey) ?? ''), undefined);
  return Array.isArray(stored) && stored.length > 0 && stored.every(isSectionRecord) ? stored : undefined;
}

export function writeSectionRecords(records: readonly SectionRecord[]): void {
  tryOr(() => {
    if (records.length > 0) localStorage.setItem(storageKey, JSON.stringify(records));
    else localStorage.removeItem(storageKey);
  }, undefined);
}
