import { startOfDay } from 'date-fns';
import type { Interval } from '@/foundation/dates';
import type { CalendarTables, NoteRecord } from '@/offline/backend';
import { type Database, inTransaction, type TableStore } from '@/storage/db';
import type { OfflineContext } from '../offline-platform';
import type { HttpQueueItem } from '../queue/http-queue';
import type { StuckChanges } from '../queue/sending-plan';
import type { MetaRow, MetaTables } from './meta-db';

/** How far the local copy reaches from today, in units of 30 days. */
export interface PrecacheSettings {
  precacheFutureOffset: number;
  precachePastOffset: number;
  changedInOffline: boolean;
}

/** Milliseconds since the epoch. */
export interface SyncBound {
  past: number;
  future: number;
}

/** Lies in the copy that it is about: one that has begun anew, or that another build has filled, has its own. */
export interface SyncInfo {
  critical: { updatedAt: number };
  /**
   * `revision`: that of the local changes when the copy was last compared with the server. `bound`: the months that were
   * compared; the settings may ask for more by now, and time has gone on.
   */
  caldav: { updatedAt: number; revision?: number; bound?: SyncBound };
  bound: { syncedBound: SyncBound };
}

export interface RefusedChange {
  uid: string;
  /** Of what it was to change, if that has one. */
  title?: string | undefined;
  /** The uids of its events. */
  events?: readonly string[];
  /** What the person had written into the description. */
  text?: string;
  /** Where that says more than a refusal. */
  notice?: 'asked anew' | 'answered' | 'given way' | 'joined' | 'kept' | 'gone' | undefined;
  /** All was done but for them: they could not be invited. */
  leftOut?: readonly string[];
  /** The title of the calendar that has the event in place of the chosen one, which is gone. */
  movedTo?: string | undefined;
}

export interface ChangesInfo {
  /** Rises with every change that is made to the local copy on this device. */
  revision: number;
  /** The name of that copy. */
  copy?: string;
  /** Changes that the server has refused, until the person has been told. */
  refused: RefusedChange[];
  /** Queued changes that got no verdict in several attempts, by their uids. */
  stuck: StuckChanges;
  /** Uids of events that were changed here since the copy was last compared with the server. */
  changed: string[];
  /** Uids of events whose local copy has to be fetched anew, whatever its time of change. */
  doubtful: string[];
}

/** The server's answer about the events of a time, which a screen has had before the copy. */
export interface ShownAnswer {
  query: string;
  variables: Interval<string>;
  data: object;
  /** When the copy had last been compared with the server. */
  comparedAt: number;
}

interface MetaRecords {
  precache: PrecacheSettings;
  sync: SyncInfo;
  shown: { answers: ShownAnswer[] };
  changes: ChangesInfo;
}

/** What the copy itself has to hold: when it begins anew, so do they. */
const KEYS_OF_COPY: readonly string[] = ['sync', 'shown'] satisfies (keyof MetaRecords)[];

const getInHandKey = (uid: string) => `in-hand-${uid}`;

/** The offline layer's own notes, which all tabs share. */
export class MetaService {
  readonly copyName: string;
  private readonly store: TableStore<MetaRow>;
  private readonly copyStore: TableStore<NoteRecord>;
  private readonly defaults: MetaRecords;

  constructor(
    db: Database<MetaTables>,
    calendarDb: Database<CalendarTables>,
    private readonly context: Pick<OfflineContext, 'clock' | 'networkStatus' | 'settings'>,
  ) {
    this.store = db.use('meta');
    this.copyStore = calendarDb.use('note');
    this.copyName = calendarDb.name;
    const offset = context.settings.defaultPrecacheOffset;
    const today = startOfDay(context.clock.now()).getTime();
    this.defaults = {
      precache: { precacheFutureOffset: offset, precachePastOffset: offset, changedInOffline: false },
      sync: {
        critical: { updatedAt: 0 },
        caldav: { updatedAt: 0 },
        bound: { syncedBound: { past: today, future: today } },
      },
      shown: { answers: [] },
      changes: { revision: 0, refused: [], stuck: {}, changed: [], doubtful: [] },
    };
  }

  async getMetaByKey(key: string): Promise<object | undefined> {
    return (await this.getStore(key).get(key))?.data;
  }

  setMetaByKey(key: string, data: object): Promise<void> {
    return this.getStore(key).put([{ id: key, data }]);
  }

  getPrecacheSettings(): Promise<PrecacheSettings> {
    return this.readOrCreate('precache');
  }

  getSyncInfo(): Promise<SyncInfo> {
    return this.readOrCreate('sync');
  }

  /** Those that no comparison with the server has overtaken, the latest last. */
  async getShownAnswers(): Promise<ShownAnswer[]> {
    const [{ answers }, { caldav }] = await Promise.all([this.readOrCreate('shown'), this.getSyncInfo()]);
    return answers.filter(({ comparedAt }) => comparedAt === caldav.updatedAt);
  }

  async patchShownAnswers(change: (answers: ShownAnswer[]) => ShownAnswer[]): Promise<void> {
    await this.patch('shown', ({ answers }) => ({ answers: change(answers) }));
  }

  /** Until its first comparison with the server, the copy has nothing of its own to keep. */
  async hasCopyOnlyBegun(): Promise<boolean> {
    return !(await this.getSyncInfo()).caldav.bound;
  }

  async getChangesInfo(): Promise<ChangesInfo> {
    return { ...this.defaults.changes, ...(await this.getMetaByKey('changes')) };
  }

  async patchChangesInfo(getPatch: (info: ChangesInfo) => Partial<ChangesInfo>): Promise<void> {
    await this.patch('changes', getPatch);
  }

  /** In a row of its own, which takes a single statement: it is written with each change that is made online. */
  addInHand(change: HttpQueueItem): Promise<void> {
    return this.store.put([{ id: getInHandKey(change.uid), data: {}, inHand: change }]);
  }

  deleteInHand(uid: string): Promise<void> {
    return this.store.purge({ keys: [getInHandKey(uid)] });
  }

  async getInHand(): Promise<HttpQueueItem[]> {
    const changes = (await this.store.find()).flatMap(({ inHand }) => inHand ?? []);
    return changes.sort((one, other) => one.ts - other.ts);
  }

  async patchPrecacheSettings(settings: Partial<PrecacheSettings>): Promise<void> {
    await this.patch('precache', () => ({
      ...settings,
      changedInOffline: !this.context.networkStatus.isOnline(),
    }));
  }

  async markApiResourceSyncDone<K extends keyof SyncInfo>(name: K, value: SyncInfo[K]): Promise<void> {
    await this.patch('sync', () => ({ [name]: value }));
  }

  markCriticalApiResourceSyncDone(): Promise<void> {
    return this.markApiResourceSyncDone('critical', { updatedAt: this.context.clock.now() });
  }

  markCaldavApiResourceSyncDone(revision: number, bound: SyncBound): Promise<void> {
    return this.markApiResourceSyncDone('caldav', { updatedAt: this.context.clock.now(), revision, bound });
  }

  markBoundApiResourceSyncDone(syncedBound: SyncBound): Promise<void> {
    return this.markApiResourceSyncDone('bound', { syncedBound });
  }

  private async readOrCreate<K extends keyof MetaRecords>(key: K): Promise<MetaRecords[K]> {
    const stored = await this.getMetaByKey(key);
    return stored ? { ...this.defaults[key], ...stored } : this.patch(key, () => ({}));
  }

  /** In one transaction, since other tabs write the same rows. */
  private patch<K extends keyof MetaRecords>(
    key: K,
    getPatch: (record: MetaRecords[K]) => Partial<MetaRecords[K]>,
  ): Promise<MetaRecords[K]> {
    const store = this.getStore(key);
    return inTransaction(store, 'readwrite', async (transaction) => {
      const row = await store.get(key, { transaction });
      const record = { ...this.defaults[key], ...row?.data };
      const data = { ...record, ...getPatch(record) };
      await store.put([{ id: key, data }], { transaction });
      return data;
    });
  }

  private getStore(key: string): TableStore<NoteRecord> {
    return KEYS_OF_COPY.includes(key) ? this.copyStore : this.store;
  }
}
