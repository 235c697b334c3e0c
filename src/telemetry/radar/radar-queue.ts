import { getOrCreate } from '@/foundation/functions';
import { isObject, isString, isTruthy } from '@/foundation/guards';
import { writeIntervals } from './intervals';
import { print } from './print';
import type { QueueConfig } from './radar-config';
import { sendBatch } from './send-batch';

/** A statistic with everything that goes to the server. */
export type RadarRecord = Record<string, unknown>;

/** Statistics that go out in one request. */
interface Batch {
  texts: string[];
  /** Of the encoded list. */
  length: number;
}

const queryFields = ['p', 'email', 'split', 'utm', 'r', 'pgid', 'o_ss', 'o_v'];
const shortestTimeoutMs = 1000;

const listStart = encodeURIComponent('[');
const listEnd = encodeURIComponent(']');
const separator = encodeURIComponent(',');

function writeValue(name: string, value: unknown): string | undefined {
  if (isString(value)) return value;
  if (name === 'i' && isObject(value)) return writeIntervals(value);
  try {
    const text: string | undefined = JSON.stringify(value);
    if (text !== undefined) return text;
  } catch {
    // Told below, together with values that have no JSON form.
  }
  print('error', `Radar # cannot serialize value of param field ${name}`);
  return undefined;
}

function writeParameter(name: string, value: unknown): string | undefined {
  const text = value === undefined || value === null ? '' : writeValue(name, value);
  if (!text) return undefined;
  // Half of a surrogate pair, left over from a cut text, has no encoded form.
  return `${encodeURIComponent(name)}=${encodeURIComponent(text.replace(/[\uD800-\uDFFF]/gu, '\uFFFD'))}`;
}

/** What describes the page and the user stands in the address, which many records share. */
function writeQuery(record: RadarRecord): string {
  const parameters = queryFields.map((name) => writeParameter(name, record[name]));
  const further = isObject(record.baseQuery) ? { ...record.baseQuery } : {};
  for (const name of Object.keys(further).sort()) parameters.push(writeParameter(name, further[name]));
  return parameters.filter(isTruthy).join('&');
}

function writeBody(record: RadarRecord): string {
  const texts: Record<string, string | undefined> = {};
  for (const [name, value] of Object.entries(record)) {
    if (name !== 'baseQuery' && !queryFields.includes(name)) texts[name] = writeValue(name, value);
  }
  return encodeURIComponent(JSON.stringify(texts));
}

/** Collects statistics and sends those of the same address together. */
export class RadarQueue {
  private config: QueueConfig = {
    maxBatchSize: 60_000,
    maxChunkSize: 4000,
    timeout: shortestTimeoutMs,
    idle: false,
  };
  private isConfigured = false;
  private isPageClosing = false;
  private timer: ReturnType<typeof setTimeout> | undefined;
  private requestsUnderWay = 0;
  private readonly batches = new Map<string, Batch[]>();

  getConfig(): QueueConfig {
    return { ...this.config };
  }

  /** What was set stays: scripts of others share this queue. Only the hook may give way, to one that calls it. */
  setConfig(changes: Partial<QueueConfig>): void {
    const given = Object.entries(changes).filter(([, value]) => value !== undefined);
    const refused = this.isConfigured
      ? given.filter(([name]) => name in this.config && name !== 'beforeSend').map(([name]) => name)
      : [];
    const taken = Object.fromEntries(given.filter(([name]) => !refused.includes(name)));
    this.config = { ...this.config, ...taken };
    this.config.timeout = Math.max(shortestTimeoutMs, this.config.timeout);
    this.isConfigured = true;
    if (refused.length === 0) return;
    print('warn', `Queue config field(s) ${refused.join(', ')} are already set and can't be modified`);
  }

  push(url: string, record: RadarRecord): void {
    if (this.config.idle) return;
    const address = `${url}/batch?${writeQuery(record)}`;
    const text = writeBody(record);
    const ownLength = listStart.length + text.length + listEnd.length;
    const { maxBatchSize } = this.config;
    if (ownLength > maxBatchSize) {
      print('error', `Radar #${record.uid} body is too long: ${text}`);
      return;
    }
    const batches = getOrCreate(this.batches, address, () => []);
    const added = separator.length + text.length;
    const batch = batches.find(({ length }) => length + added <= maxBatchSize);
    if (batch) {
      batch.texts.push(text);
      batch.length += added;
    } else {
      batches.push({ texts: [text], length: ownLength });
    }
    if (this.timer === undefined) this.flushLater();
  }

  /** The browser drops most other requests of a page that closes: until that is over everything goes by beacon. */
  flushOnClose(): void {
    this.isPageClosing = true;
    this.flush();
    // Somebody may have stayed after all.
    setTimeout(() => {
      this.isPageClosing = false;
    });
  }

  flush(): void {
    clearTimeout(this.timer);
    this.timer = undefined;
    // Emptied first: a hook may send statistics of its own.
    const addresses = [...this.batches];
    this.batches.clear();
    if (this.config.idle) return;
    for (const [url, batches] of addresses) {
      for (const { texts } of batches) {
        void this.send(url, `batch=${listStart}${texts.join(separator)}${listEnd}`);
      }
    }
  }

  /** What nobody hurries waits for the requests before it, and grows together. */
  private flushLater(): void {
    this.timer = setTimeout(() => {
      if (this.requestsUnderWay > 0) this.flushLater();
      else this.flush();
    }, this.config.timeout);
  }

  private async send(url: string, body: string): Promise<void> {
    this.requestsUnderWay += 1;
    await sendBatch(url, body, this.config, this.isPageClosing);
    this.requestsUnderWay -= 1;
  }
}
