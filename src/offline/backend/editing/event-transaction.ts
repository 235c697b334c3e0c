import type { DbTransaction, QueryOptions, TableStore } from '@/storage/db';
import { CalendarType } from '../api/enums';
import type { EventDeps } from '../config/offline-config';
import type { UserMoment } from '../dates/user-moment';
import type { EventRecord } from '../events/event-record';
import { type EventUri, makeShid, uriToPersonalMasterShid, uriToPersonalShid } from '../events/event-uri';
import type { EventPatch } from '../patches/apply-patches';
import { applyEventPatchAndValidate } from '../patches/validate-event';
import { withEqualities } from '../queries/with-equalities';
import type { EventChanges } from './event-changes';

const LAST_CHARACTER = '\uffff';

/**
 * The stored events as one edit sees them: with its own changes, and with those of earlier edits of the same operation.
 * All changes are stored together at the end, or none.
 *
 * Between the calls of an edit nothing else may be awaited: a database of the browser closes a transaction that
 * has nothing to do. Calendars, settings and the user are therefore read beforehand.
 */
export class EventTransaction {
  constructor(
    private readonly store: TableStore<EventRecord>,
    private readonly transaction: DbTransaction,
    readonly changes: EventChanges,
    readonly deps: EventDeps,
    readonly moment: UserMoment,
  ) {}

  async getEvent(oid: string): Promise<EventRecord | undefined> {
    const changed = this.changes.get(oid);
    if (changed !== undefined) return changed ?? undefined;
    return this.store.get(oid, { transaction: this.transaction });
  }

  async getEventByShid(shid: string): Promise<EventRecord | undefined> {
    const [event] = await this.find({ index: 'shidIndex', keys: [shid] }, (record) => record.shid === shid);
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
    return this.find(
      { index: 'chainIndex', keys: [chain] },
      ({ uid, calendarID }) => uid === eventUID && calendarID === calendarUID,
    );
  }

  /** Every record of an event, in all calendars. */
  findCopies(eventUID: string): Promise<EventRecord[]> {
    return this.find(
      {
        index: 'chainIndex',
        range: ({ bound }) =>
          bound({ uid: eventUID, calendarID: '' }, { uid: eventUID, calendarID: LAST_CHARACTER }),
        search: withEqualities({ uid: eventUID }),
      },
      ({ uid }) => uid === eventUID,
    );
  }

  /** The edit fails in the end when one of them is stored already. */
  add(records: readonly EventRecord[]): void {
    this.changes.add(records);
  }

  put(records: readonly EventRecord[]): void {
    this.changes.put(records);
  }

  remove(records: readonly EventRecord[]): void {
    this.changes.remove(records);
  }

  /** Changes the record as the user asked, unless it would make no sense then. */
  change(record: EventRecord, patches: readonly EventPatch[]): EventRecord {
    const changed = applyEventPatchAndValidate(record, patches, this);
    this.put([changed]);
    return changed;
  }

  private async find(
    query: QueryOptions<EventRecord>,
    isWanted: (record: EventRecord) => boolean,
  ): Promise<EventRecord[]> {
    const found = await this.store.find({ ...query, transaction: this.transaction });
    return this.changes.applyTo(found, isWanted);
  }
}
