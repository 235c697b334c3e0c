/*
 * Maps app names to server helper records. Names are defined first, by hand or from an imported
 * map; a fetch then joins them with the server's records by index and builds the flags, so a fetch
 * without names builds none. With auto sync on, each read also compares the shared time stamp with
 * this tab's own and refetches when the stamp is later.
 */
import { debounce } from 'es-toolkit';
import { noop, tryOr } from '@/foundation/functions';
import { hasKey, isArray, isObject, isString } from '@/foundation/guards';
import { LocalStorageWrapper } from '@/foundation/web-storage';
import { type FlagDependencies, getDependency, provideDependencies } from './dependencies';
import { Flag, type FlagOwner } from './flag';
import { type FlagNames, type FlagsMap, readFlagsMap, readFlagsText } from './flags-map';

/** The user's helper flags by the app's names for them. Tabs of one user keep in step by a time stamp in local storage. */
export class FlagCollection implements FlagOwner {
  names: FlagNames = {};
  extFlags: Record<string, Flag> = {};
  /** Fetches the flags when another tab has changed them. */
  sync: () => void = noop;
  private isAutoSync = false;
  private email = '';
  /**
   * Starts at creation time, so stamps written before then cause no fetch.
   */
  private lastModified = Date.now();

  configure(dependencies: Partial<FlagDependencies>): void {
    provideDependencies(dependencies);
  }

  setDependency<Name extends keyof FlagDependencies>(name: Name, value: FlagDependencies[Name]): void {
    provideDependencies({ [name]: value });
  }

  define(names: FlagNames): this {
    this.names = names;
    return this;
  }

  import(flagsMap: FlagsMap | string | null | undefined): void {
    if (isString(flagsMap)) this.importFromString(flagsMap);
    else if (isObject(flagsMap)) this.reset().define(readFlagsMap(flagsMap));
  }

  importFromString(text: string): void {
    this.reset().define(readFlagsText(text));
  }

  reset(): this {
    this.names = {};
    this.extFlags = {};
    return this;
  }

  async fetch(): Promise<void> {
    const { body } = await getDependency('RPC').get('helpers');
    this.add(isArray(body) ? body : []);
  }

  /** Makes every flag anew, from its definition and the server's record. */
  add(records: readonly unknown[]): this {
    const helpers = records.filter((record) => hasKey(record, 'index'));
    for (const [name, definition] of Object.entries(this.names)) {
      // Compared as text, so a server index of 466 matches the definition's "466".
      const record = helpers.find(({ index }) => String(index) === definition.index);
      // The order matters: server fields override those of the definition. Without a record, the
      // definition's own fields stand.
      this.extFlags[name] = new Flag({ name, exist: record, ...definition, ...record }, this);
    }
    return this;
  }

  get(name: string): Flag | undefined {
    // A fetch started here ends later, so this read still returns the present flag.
    this.sync();
    return this.extFlags[name];
  }

  runIfActive(name: string, action: (flag: Flag) => void): void {
    const flag = this.get(name);
    if (flag?.isActive()) action(flag);
  }

  setAutoSync(isOn: boolean, email?: string, debounceMs?: number): this {
    this.isAutoSync = isOn;
    if (isOn && email !== undefined) this.email = email;
    const step = () => this.fetchIfStale();
    this.sync = isOn ? step : noop;
    // A burst of reads leads to one check, debounceMs after the last of them.
    if (isOn && debounceMs !== undefined) this.sync = debounce(step, debounceMs);
    return this;
  }

  noteChange(): void {
    if (!this.isAutoSync) return;
    // The same value is kept here and stored, so this tab does not refetch because of its own
    // change.
    this.lastModified = Date.now();
    tryOr(() => new LocalStorageWrapper().setItem(this.getStampKey(), String(this.lastModified)), undefined);
  }

  private fetchIfStale(): void {
    // A missing or unreadable stamp becomes 0, which counts as no change.
    const stamp = Number(tryOr(() => new LocalStorageWrapper().getItem(this.getStampKey()), null)) || 0;
    // The switch is tested again because a debounced call may still run after auto sync is turned
    // off.
    if (!this.isAutoSync || stamp <= this.lastModified) return;
    // After a failure the next read tries again.
    this.fetch().then(() => {
      this.lastModified = Date.now();
    }, noop);
  }

  private getStampKey(): string {
    // The email keeps the stamps of different users in one browser apart.
    return `${this.email}:flags.lastModified`;
  }
}
