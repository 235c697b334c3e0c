import { once } from 'es-toolkit';
import type { KeeperContext } from '../keeper-context';
import { addMeasures } from '../reporting/send-measures';
import { observeEntries } from './observe-entries';
import { readSectionRecords, type SectionRecord, writeSectionRecords } from './section-records';

export interface TimespentConfig {
  /** A stay is over when it was left for longer than these seconds. */
  maxSessionPause?: number;
  /** May change what goes to the data warehouse. */
  beforeSend?: (record: Record<string, unknown>) => void;
  login?: string;
  section?: string;
}

const tickMs = 1000;
const longestStartMs = 5000;

function getSeconds(): number {
  return Math.floor(Date.now() / 1000);
}

/** Counts how long somebody looks at a section of the app, over reloads and in all tabs together. */
export function createTimeSpent({ system, radars, firstHidden }: KeeperContext) {
  const config: Required<TimespentConfig> = {
    maxSessionPause: 5,
    beforeSend() {},
    login: '',
    section: '__base__',
  };
  let openedAt = 0;
  let ticking: ReturnType<typeof setInterval> | undefined;

  const isCurrent = ({ user_id, section }: SectionRecord) =>
    user_id === config.login && section === config.section;

  const createRecord = (now: number): SectionRecord => ({
    user_id: config.login,
    section: config.section,
    last_duration_update_timestamp: now,
    duration_sec: 0,
    open_timestamp: openedAt,
    max_session_pause: config.maxSessionPause,
  });

  const advance = (record: SectionRecord, now: number): SectionRecord => ({
    ...record,
    last_duration_update_timestamp: now,
    duration_sec: record.duration_sec + 1,
  });

  const send = (record: SectionRecord) => {
    const { duration_sec: duration } = record;
    if (duration === 0) return;
    const dwh = { domain: location.host, pause_allowed_sec: config.maxSessionPause, ...record };
    config.beforeSend(dwh);
    addMeasures(system, 'pk-timespent', 0, duration, { duration: [0, duration] }, 'raw', { dwh });
    // Two stays that end together must not be taken for one.
    radars.flush();
  };

  const tick = (now = getSeconds()) => {
    const records = readSectionRecords();
    if (!records) return;
    const isExpired = (record: SectionRecord) =>
      now - record.last_duration_update_timestamp > record.max_session_pause;
    const expired = records.filter(isExpired);
    const kept = records
      .filter((record) => !isExpired(record))
      .map((record) => (isCurrent(record) ? advance(record, now) : record));
    expired.forEach(send);
    // The last stay is over, or a page that shows another section has sent it already.
    if (!kept.some(isCurrent)) kept.push(createRecord(now));
    writeSectionRecords(kept);
  };

  const startTicking = () => {
    if (!document.hidden) ticking ??= setInterval(tick, tickMs);
  };
  const stopTicking = () => {
    clearInterval(ticking);
    ticking = undefined;
  };

  const count = () => {
    const now = getSeconds();
    openedAt ||= now;
    if (readSectionRecords()) tick(now);
    else writeSectionRecords([createRecord(now)]);
    startTicking();
  };

  /** Counting begins when the page shows something. Begun for each call, it would count the same seconds again. */
  const awaitStart = once(() => {
    const start = once(() => {
      paint?.disconnect();
      if (!document.hidden) count();
      document.addEventListener('visibilitychange', () => (document.hidden ? stopTicking() : count()));
    });
    const paint = observeEntries('paint', ({ name, startTime }) => {
      if (name === 'first-contentful-paint' && startTime < firstHidden.time) start();
    });
    setTimeout(start, longestStartMs);
  });

  return (changes: TimespentConfig = {}): void => {
    stopTicking();
    const { section, login } = changes;
    const records = readSectionRecords() ?? [];
    const place = records.findIndex((record) => record.section === section && record.user_id === login);
    const given = Object.entries(changes).filter(([, value]) => value !== undefined);
    Object.assign(config, Object.fromEntries(given));

    const known = records[place];
    if (known) {
      records[place] = advance(known, getSeconds());
      writeSectionRecords(records);
    } else if (given.length > 0 && records.length > 0 && !records.some(isCurrent)) {
      writeSectionRecords([...records, createRecord(getSeconds())]);
    }
    if (known || openedAt) startTicking();
    if (!openedAt) awaitStart();
  };
}
