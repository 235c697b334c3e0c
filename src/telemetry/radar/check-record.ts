/*
 * Checks one statistic, deleting unusable members from the record itself and returning the faults
 * found, an empty list if there are none. The order matters: a dotted `rlog` goes together with
 * its message, so the pairing check after it does not report the same mistake again, and lengths
 * are measured on what is left.
 */
import { isObject } from '@/foundation/guards';
import type { RadarRecord } from './radar-queue';

export interface RecordFault {
  /** Name of the statistic that reports it. */
  error: string;
  message: string;
  value?: string;
  /** The record cannot be sent. */
  isFatal?: boolean;
}

function findLongValue(record: RadarRecord): [text: string, limit: number] | undefined {
  const names = isObject(record.i) ? Object.keys(record.i) : [];
  // With p "mail", t "open" and a key "load" in i, "load" may have 32 characters, "mail_open" and
  // "mail_open_load" 64.
  const fullName = [record.p, record.t].filter(Boolean).join('_');
  const limited: [unknown, number][] = [
    ...[record.p, record.rlog, ...names].map((text): [unknown, number] => [text, 32]),
    ...[fullName, ...names.map((name) => `${fullName}_${name}`)].map((text): [unknown, number] => [text, 64]),
  ];
  return limited
    .map(([text = '', limit]): [string, number] => [String(text), limit])
    .find(([text, limit]) => text.length > limit);
}

/** Takes off what the server would refuse, and tells what the caller did wrong. */
export function checkRecord(record: RadarRecord): RecordFault[] {
  const faults: RecordFault[] = [];
  const radar = `Radar #${record.uid}`;
  const { rlog } = record;
  if (String(rlog).includes('.')) {
    delete record.rlog;
    delete record.rlog_message;
    const message = `${radar}: rlog can not contain file extension`;
    faults.push({ error: 'vexor_rlog_dot_error', message, value: String(rlog) });
  }
  // The two members travel as a pair. A lone message is reported, a lone `rlog` is dropped
  // silently.
  if (!record.rlog || !('rlog_message' in record)) {
    if ('rlog_message' in record) {
      const message = `${radar}: rlog_message would not be sent without rlog`;
      faults.push({ error: 'vexor_rlog_msg_abs', message });
    }
    delete record.rlog;
    delete record.rlog_message;
  }
  if (isObject(record.dwh) && Object.keys(record.dwh).length === 0) delete record.dwh;
  const [text, limit] = findLongValue(record) ?? [];
  // Only the reported value is cut; the record keeps its long text and is marked fatal instead.
  if (text !== undefined && limit !== undefined) {
    const message = `${radar}: value is too long: ${text} (len: ${text.length}, limit: ${limit})`;
    faults.push({ error: 'vexor_too_long', message, value: text.slice(0, limit), isFatal: true });
  }
  return faults;
}
