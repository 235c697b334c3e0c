import { MS_IN_SECOND } from '@/foundation/dates';
import { hasKey, isObject } from '@/foundation/guards';
import { getDependency } from './dependencies';
import type { FlagNames } from './flags-map';

const DEFAULT_EXPIRY = '2100-01-01';

export interface FlagCounts {
  show: number;
  close: number;
}

export interface SaveOptions {
  state?: boolean;
  /** Sets the time stamp to now. */
  time?: boolean;
  /** Counts a show. */
  hit?: boolean;
  /** Counts a close. */
  close?: boolean;
}

/** As much of their collection as flags need. */
export interface FlagOwner {
  readonly names: FlagNames;
  readonly extFlags: Record<string, Flag>;
  noteChange: () => void;
}

/** What the mail server remembers of a hint or a promo for the user. */
export class Flag {
  name = '';
  index = '0';
  state = false;
  /** In Unix seconds, as is `expires`. */
  time = 0;
  count: FlagCounts = { show: 0, close: 0 };
  expires = toSeconds(DEFAULT_EXPIRY);
  /** Truthy when the server knows the helper. */
  exist: unknown;
  readonly collection: FlagOwner | undefined;
  /** The update of the latest save. */
  private pendingUpdate: object | undefined;

  constructor(record: object = {}, collection?: FlagOwner) {
    this.take(record);
    this.collection = collection;
  }

  isExpired(): boolean {
    return this.expires < this.time;
  }

  isActive(): boolean {
    return !this.isExpired() && this.state;
  }

  isExist(): unknown {
    return this.exist;
  }

  getTime(): number {
    return this.time;
  }

  getTimeDelta(time: number): number {
    return time - this.time;
  }

  getCount(): FlagCounts;
  getCount(kind: keyof FlagCounts): number;
  getCount(kind?: keyof FlagCounts): FlagCounts | number {
    return kind ? this.count[kind] : this.count;
  }

  /** Shows the change at once, and takes it back when the server fails; only switching off waits for the server. */
  async save(options: SaveOptions): Promise<void> {
    const rpc = getDependency('RPC');
    const update = toUpdate(options);
    const { state, time, count } = this;
    this.pendingUpdate = update;
    if (options.state) this.state = true;
    if (options.time) this.time = Math.floor(Date.now() / MS_IN_SECOND);
    this.count = { show: count.show + (options.hit ? 1 : 0), close: count.close + (options.close ? 1 : 0) };
    try {
      const { body } = await rpc.post('helpers/update', { index: this.index, update });
      if (isObject(body)) this.take(body);
      this.collection?.noteChange();
    } catch {
      // A later save has built on these values, and its own answer settles them.
      if (this.pendingUpdate === update) Object.assign(this, { state, time, count });
    }
  }

  hit(): Promise<void> {
    return this.save({ hit: true });
  }

  /** The collection gets a fresh flag of this name; this one stays as it is. */
  async remove(): Promise<void> {
    await getDependency('RPC').post('helpers/remove', { indexes: [this.index] });
    const { name, collection } = this;
    if (!collection) return;
    collection.extFlags[name] = new Flag({ name, exist: false, ...collection.names[name] }, collection);
    collection.noteChange();
  }

  /** Maps and the server give numbers and switches as texts, too. */
  private take(record: object): void {
    const { expires } = this;
    Object.assign(this, record);
    this.index = String(this.index);
    this.state = Boolean(Number(this.state));
    this.time = Number(this.time) || 0;
    this.count = { show: readCount(this.count, 'show'), close: readCount(this.count, 'close') };
    this.expires = hasKey(record, 'expires') && record.expires ? toSeconds(String(record.expires)) : expires;
  }
}

function toUpdate({ state, time, hit, close }: SaveOptions): object {
  return {
    ...(state !== undefined && { state }),
    ...(time && { time }),
    ...((hit || close) && { count: { ...(hit && { show: true }), ...(close && { close }) } }),
  };
}

function readCount(counts: unknown, kind: keyof FlagCounts): number {
  return (hasKey(counts, kind) && Number(counts[kind])) || 0;
}

/** Not a number for a text that is no date, and such a flag never expires. */
function toSeconds(dateText: string): number {
  return Date.parse(dateText) / MS_IN_SECOND;
}
