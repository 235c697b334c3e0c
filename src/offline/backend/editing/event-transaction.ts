import type { DbTransaction, TableStore } from '@/storage/db';
import { CalendarType } from '../api/enums';
import type { EventDeps } from '../config/offline-config';
import type { UserMoment } from '../dates/user-moment';
import { EventNotFoundError } from '../errors/not-found-errors';
import type { EventRecord } from '../events/event-record';
import {
  type EventUri,
  makeShid,
  uriToMasterOid,
  uriToOid,
  uriToPersonalMasterShid,
  uriToPersonalShid,
} from '../events/event-uri';
import type { EventPatch } from '../patches/apply-patches';
import { applyEventPatchAndValidate } from '../patches/validate-event';

export interface EditContext {
  deps: EventDeps;
  moment: UserMoment;
}

/**
 * The stored events as one edit sees them. All of its changes happen together or not at all.
 *
 * Between the calls of an edit nothing else may be awaited: a database of the browser closes a transaction that
 * has nothing to do. Calendars, settings and the user are therefore read beforehand.
 */
export class EventTransaction implements EditContext {
  readonly deps: EventDeps;
  readonly moment: UserMoment;
  private readonly store: TableStore<EventRecord>;
  private readonly options: { transaction: DbTransaction };

  constructor(store: TableStore<EventRecord>, transaction: DbTransaction, { deps, moment }: EditContext) {
    this.store = store;
    this.options = { transaction };
    this.deps = deps;
    this.moment = moment;
  }

  getEvent(oid: string): Promise<EventRecord | undefined> {
    return this.store.get(oid, this.options);
  }

  async getEventRecurrenceMasterUnsafe(uri: EventUri): Promise<EventRecord> {
    const master = await this.getEvent(uriToMasterOid(uri));
    if (!master) throw new EventNotFoundError(uri);
    return master;
  }

  /** The event itself, or the series that the occurrence belongs to. */
  async getEventWithFallbackUnsafe(uri: EventUri): Promise<EventRecord> {
    return (await this.getEvent(uriToOid(uri))) ?? this.getEventRecurrenceMasterUnsafe(uri);
  }

  async getEventByShid(shid: string): Promise<EventRecord | undefined> {
    const [event] = await this.store.find({ index: 'shidIndex', keys: [shid], ...this.options });
    return event;
  }

  /** The user's own copy of an event that lies in a calendar shared with them. */
  async findPersonalCopy(uri: EventUri): Promise<EventRecord | undefined> {
    const master = await this.getEventByShid(uriToPersonalMasterShid(uri));
    if (master || !uri.recurrenceID) return master;
    return this.getEventByShid(uriToPersonalShid(uri));
  }

  /** The event in a calendar shared with the user: the occurrence if it has a record, else its series. */
  async getMaybeSharedEvent({
    eventUID,
    recurrenceID,
  }: Pick<EventUri, 'eventUID' | 'recurrenceID'>): Promise<EventRecord | undefined> {
    for (const type of [CalendarType.SHARED, CalendarType.SHARED_BY_TOKEN]) {
      const event =
        (await this.getEventByShid(makeShid(eventUID, type, recurrenceID))) ??
        (await this.getEventByShid(makeShid(eventUID, type)));
      if (event) return event;
    }
    return undefined;
  }

  /** The series and its overrides. */
  findChain({ eventUID, calendarUID }: EventUri): Promise<EventRecord[]> {
    const chain = { uid: eventUID, calendarID: calendarUID };
    return this.store.find({ index: 'chainIndex', keys: [chain], ...this.options });
  }

  /** Fails when one of them is stored already. */
  add(records: readonly EventRecord[]): Promise<void> {
    return this.store.add(records, this.options);
  }

  put(records: readonly EventRecord[]): Promise<void> {
    return this.store.put(records, this.options);
  }

  remove(records: readonly EventRecord[]): Promise<void> {
    return this.store.purge({ keys: records.map(({ oid }) => oid), ...this.options });
  }

  /** Changes the records as the user asked, each checked before any of them is stored. */
  async patchWithValidate(
    records: readonly EventRecord[],
    patches: readonly EventPatch[],
  ): Promise<EventRecord[]> {
    const changed = records.map((record) => applyEventPatchAndValidate(record, patches, this));
    await this.put(changed);
    return changed;
  }
}
