import { gql, type Operation } from '@apollo/client/core';
import { isEqual } from 'es-toolkit';
import { getRefusalType } from '@/client/http';
import type { ListedCalendar } from '@/client/models';
import { createOpenPromise, TimeoutError } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { getMember, getMemberText } from '@/foundation/guards';
import { createUuid } from '@/foundation/ids';
import { createSubject } from '@/foundation/state';
import {
  type EventRecord,
  type EventReference,
  type EventService,
  type OfflineLogger,
  toRecords,
} from '@/offline/backend';
import { waitAtMost } from '../clock';
import type { ExecuteOffline } from '../link/local-executor';
import type { ChangesInfo, MetaService, RefusedChange } from '../meta/meta-service';
import type { OfflineContext } from '../offline-platform';
import type { LocalCopy } from '../refresh/local-copy';
import { reportFailure } from '../report-failure';
import { type ChangeSubject, getEventUri, getOperationSubject, getSubject } from './change-subject';
import { ChangesInHand } from './changes-in-hand';
import { describeChange } from './describe-change';
import {
  getChangeName,
  getWrittenText,
  type HttpQueueItem,
  type HttpQueueService,
  toQueueParams,
  withoutFormer,
} from './http-queue';
import { isOfOwnSeries } from './is-of-own-series';
import { isAnsweredAnew, isReplaced, replaceAnswer } from './is-replaced';
import { moveNewEvent } from './move-new-event';
import { addNews, planUndoing } from './plan-undoing';
import { refuseWithoutCalendar } from './send-change';
import {
  getItemSubject,
  getNextTurn,
  getTitles,
  HeldBack,
  isDue,
  isOfSameEvent,
  isPersons,
  planSending,
  type SendingPlan,
} from './sending-plan';
import { isNewEvent, toWithdrawal } from './withdraw-event';

/** Whoever writes calendars or events to the local copy holds it. Nobody waits for the network meanwhile. */
const LOCAL_COPY_LOCK = 'calendar-offline-local-copy';
/** How long one waits for a database that is silent about changes in the queue: without them it would hide or overtake them. */
export const SILENCE_WAIT_MS = { query: 15_000, mutation: 60_000 };
/** How long a change that the server has made waits for the local copy, from which the screens will read it. */
export const COPY_WAIT_MS = 3000;
/** How long a refused change waits for what the server has in its place. */
const STANDING_WAIT_MS = 10_000;

/** What the server sent is older than a change made on this device, and was not stored. */
export class UnsentChangesError extends Error {
  override readonly name = 'UnsentChangesError';

  constructor() {
    super('the local copy has changes that the answer does not know');
  }
}

interface Copies extends Pick<EventService, 'findCopies' | 'writeCopies'> {
  fetchAnew: (uris: readonly EventReference[]) => Promise<EventRecord[]>;
}

interface NextChangeOptions {
  /** Those that have had their turn. */
  but?: readonly string[];
  /** No pause counts. */
  isHurried?: boolean;
}

type LeavingChange = Omit<HttpQueueItem, 'ts'>;

interface LeavingOptions {
  isRefused?: boolean;
  notice?: RefusedChange['notice'];
  movedTo?: RefusedChange['movedTo'];
  /** The person knows already. */
  isTold?: boolean;
  /** Whom the server could not invite. */
  leftOut?: readonly string[];
  /** Times of a series that the copy need not know. */
  news?: readonly EventReference[];
}

/** What waits in the queue, of this tab or another. */
export interface ChangesState extends ChangesInfo {
  /** Whether any change is on its way. Those that are held back are not. */
  isWaiting: boolean;
  heldBack: HeldBack;
}

/** None where the database was silent. */
export type LateChanges = Pick<ChangesState, 'heldBack' | 'stuck'>;

/** What an answer has to be compared with before it is stored. */
export interface AnswerBase {
  revision: number;
  /** The answer does not know them; the local copy keeps its own version of what they are about. */
  heldBack: HeldBack;
  /** Events that have to be fetched whatever their time of change says. */
  doubtful: readonly string[];
  comparison: number;
}

export interface QueuedChange<T> {
  /** Settles once it is known whether the change is in the queue. Never fails. */
  queued: Promise<void>;
  /** When it fails, the change is in the queue no longer. */
  applied: Promise<T>;
}

const toOperation = ({ actionName, params }: HttpQueueItem) => ({
  operationName: actionName,
  query: gql(params.query),
  variables: params.variables,
});

/**
 * Keeps the queue and the local copy in step, over all tabs: a change is queued before it is applied, changes are
 * applied in the order of the queue, and no answer of the server is stored over one that the server did not know.
 */
export class LocalChanges {
  readonly inHand: ChangesInHand;
  /** The copy was without changes that earlier pages have left, as are the screens. */
  readonly caughtUp = createSubject<void>();
  private readonly logger: OfflineLogger;
  /** How often the server's tags have been read. */
  private comparison = 0;
  private lastChange: Promise<unknown> = Promise.resolve();

  constructor(
    readonly queue: HttpQueueService,
    private readonly meta: MetaService,
    private readonly executeOffline: ExecuteOffline,
    private readonly context: OfflineContext,
    private readonly getEventService: () => Copies,
    private readonly localCopy: Pick<LocalCopy, 'listShown'>,
  ) {
    this.logger = context.loggerSpace.scope('http-queue');
    this.inHand = new ChangesInHand(queue, meta, context);
  }

  async read(): Promise<ChangesState> {
    const [state, hasTakenOver] = await Promise.all([this.look(), this.takeOver().catch(() => false)]);
    return hasTakenOver ? this.look() : state;
  }

  private async look(): Promise<ChangesState> {
    // In this order: a change between the two reads shows in the queue now, or in the revision later.
    const info = await this.meta.getChangesInfo();
    // A long queue is read whole only when something is stuck in it.
    if (Object.keys(info.stuck).length === 0) {
      const isWaiting = (await this.queue.length()) > 0;
      if (!isWaiting && this.context.unsentFlag.get())
        this.alone(async () => {
          if ((await this.queue.length()) === 0) this.context.unsentFlag.set(false);
        }).catch(noop);
      return { ...info, isWaiting, heldBack: new HeldBack() };
    }
    const { ready, heldBack } = await this.plan(info);
    return { ...info, isWaiting: ready.length > 0, heldBack: new HeldBack(heldBack) };
  }

  /** Where changes may wait, a silent database is asked again and again: who goes on without it may overtake them. */
  async readPatiently(milliseconds: number, read = () => this.read()): Promise<ChangesState> {
    const { clock, unsentFlag } = this.context;
    const end = clock.now() + milliseconds;
    for (;;) {
      try {
        return await read();
      } catch (error) {
        const isSilent = TimeoutError.is(getMember(error, 'cause'));
        if (!isSilent || !unsentFlag.get() || clock.now() >= end) throw error;
      }
    }
  }

  /** Once more when a silent database speaks again: who goes on without it knows nothing of the changes that wait. */
  insist<T>(milliseconds: number, run: () => Promise<T>): Promise<T> {
    return run().catch(async (error: unknown) => {
      if (getRefusalType(error) || !this.context.unsentFlag.get()) throw error;
      await this.readPatiently(milliseconds, () => this.look());
      return run();
    });
  }

  /** To be called before a request whose answer is to be stored; gives what `storeAnswer` wants. */
  async getAnswerBase(): Promise<AnswerBase> {
    const { revision, heldBack, doubtful, isWaiting } = await this.read();
    if (isWaiting) throw new UnsentChangesError();
    const isKept = heldBack.isEmpty || !(await this.meta.hasCopyOnlyBegun());
    return { revision, heldBack: isKept ? heldBack : heldBack.ofNew, doubtful, comparison: this.comparison };
  }

  /** An answer that was asked for earlier may be older than the tags, which would vouch for it from now on. */
  startComparison(): void {
    this.comparison += 1;
  }

  /** Runs the write unless something was changed since that revision, or newer answers have been stored. */
  storeAnswer(
    { revision, comparison }: Pick<AnswerBase, 'revision'> & Partial<AnswerBase>,
    write: () => Promise<unknown>,
  ): Promise<void> {
    return this.alone(async () => {
      const isOvertaken = comparison !== undefined && comparison !== this.comparison;
      if (isOvertaken || (await this.meta.getChangesInfo()).revision !== revision)
        throw new UnsentChangesError();
      await write();
    });
  }

  /** The copy was compared with the server on that base. */
  noteCompared({ revision: compared, heldBack }: AnswerBase): Promise<void> {
    const isHeldBack = (uid: string) => heldBack.events.includes(uid);
    return this.meta.patchChangesInfo(({ revision, changed, doubtful }) =>
      revision === compared
        ? { changed: changed.filter(isHeldBack), doubtful: doubtful.filter(isHeldBack) }
        : {},
    );
  }

  /** For a change that the server has already. */
  apply<T>(subject: ChangeSubject, run: () => Promise<T>): Promise<T> {
    return this.change(async () => {
      await this.fillIn(subject);
      return this.raiseAndRun(subject, run);
    });
  }

  /** For a question that the device is to answer. */
  async fillInFor({ operationName, variables }: Operation): Promise<void> {
    const subject = getSubject({ name: operationName, variables });
    if (this.localCopy.listShown(subject.events).length > 0) await this.alone(() => this.fillIn(subject));
  }

  /** For a copy that is without what waits: a release has begun it anew, or the calendar has moved to it. */
  async applyQueued(): Promise<void> {
    for (const item of await this.queue.getAll()) await this.change(() => this.applyAnew(item)).catch(noop);
  }

  /**
   * An earlier page may have ended with a change in hand, and after a release two builds may take turns, each with a copy
   * of its own.
   */
  async catchUpWithQueue(): Promise<void> {
    await this.takeOver();
    if (!this.context.unsentFlag.get()) return;
    const { copy = this.meta.copyName } = await this.meta.getChangesInfo();
    if (copy === this.meta.copyName) return;
    await this.applyQueued();
    this.caughtUp.dispatch();
  }

  addToQueue<T>(uid: string, operation: Operation, run: () => Promise<T>): QueuedChange<T> {
    const params = toQueueParams(operation);
    const { promise: queued, resolve: markQueued } = createOpenPromise();
    const applied = this.change(async () => {
      const { operationName } = operation;
      const { unsentFlag } = this.context;
      const wasFilled = unsentFlag.get();
      // First: a page that ends in between must not leave a change that nobody looks for.
      unsentFlag.set(true);
      const subject = getOperationSubject(operation);
      const waitForCopy = <R>(work: Promise<R>) => waitAtMost(this.context.clock, COPY_WAIT_MS, work);
      await waitForCopy(this.fillIn(subject));
      // Before it is applied: a deletion leaves nothing to ask.
      const [knownAs, former] = await Promise.all([
        waitForCopy(describeChange(this.executeOffline, operation, params)),
        waitForCopy(this.readCopies(subject.events)),
      ]);
      Object.assign(params, knownAs, { former });
      if (wasFilled)
        params.isOfOwnSeries = await waitForCopy(isOfOwnSeries(params, () => this.queue.getAll()));
      operation.setContext({ knownAs, former });
      const make = async () => {
        const item = await this.report(
          operationName,
          this.queue.add(uid, operationName, params, this.inHand.getTime(uid)),
        );
        markQueued();
        this.logger.info('added', { ...item, params: withoutFormer(params) });
        const answer = await this.raiseAndRun(subject, run);
        // Only the server can say whether it is gone: the copy may never have had it.
        refuseWithoutCalendar(answer, operation.query);
        return answer;
      };
      try {
        if (!wasFilled) return await make();
        // Its place is behind those that wait. Later ones wait for the lock meanwhile, and so do not overtake it.
        await this.readPatiently(SILENCE_WAIT_MS.mutation, () => this.look()).catch(noop);
        return await this.insist(SILENCE_WAIT_MS.mutation, make);
      } catch (error) {
        await this.remove(uid, operationName);
        if (!wasFilled) unsentFlag.set(false);
        throw error;
      } finally {
        this.queue.length().then((length) => this.countQueue(length), noop);
      }
    });
    applied.catch(markQueued);
    return { queued, applied };
  }

  /**
   * Grows with each change. Waits for those of this page that are being applied: a look at the copy would still be
   * without them. Not for the lock: screens ask often, and changes would stand in line behind them.
   */
  async getRevision(): Promise<number> {
    await this.lastChange;
    return (await this.meta.getChangesInfo()).revision;
  }

  /** Waits for a change that is being applied: one that the device refuses must not go out. */
  isStillQueued(uid: string): Promise<boolean> {
    return this.alone(() => this.queue.has(uid));
  }

  /** Gives whether a later answer that waits goes in its place: all others would only hold that up. */
  async leaveToNextAnswer({ uid, actionName }: HttpQueueItem): Promise<boolean> {
    // A long queue is not read whole for every change.
    if (actionName !== 'ReactEvent') return false;
    return this.alone(async () => {
      const items = await this.queue.getAll();
      const answer = items.find((item) => item.uid === uid);
      const next = answer && items.find((item) => item.ts > answer.ts && isOfSameEvent(item, answer));
      if (!next || !isAnsweredAnew(answer, next)) return false;
      await this.queue.change(next.uid, (params) => replaceAnswer(answer.params, params));
      return true;
    });
  }

  /** Never fails: what stays is sent again under the same id, which does no harm. */
  async remove(uid: string, operationName: string): Promise<void> {
    await this.report(operationName, this.queue.delete([uid])).then(
      () => this.logger.info('deleted', { uid }),
      noop,
    );
  }

  /** The one whose turn it is; those that are stuck come last, and once their pause is over. */
  async getNext({ but = [], isHurried = false }: NextChangeOptions = {}): Promise<HttpQueueItem | undefined> {
    const info = await this.meta.getChangesInfo();
    if (but.length === 0 && Object.keys(info.stuck).length === 0) return this.queue.peek();
    const now = this.context.clock.now();
    const { ready, blockers } = await this.plan(info);
    const due = blockers.filter(({ uid }) => isHurried || isDue(info.stuck[uid], now));
    return [...ready, ...due].find(({ uid }) => !but.includes(uid));
  }

  /** The uids of those that the queue is about. */
  async listEvents(): Promise<string[]> {
    return (await this.queue.getAll()).flatMap((item) => getItemSubject(item).events);
  }

  async isStuck(uid: string): Promise<boolean> {
    return uid in (await this.meta.getChangesInfo()).stuck;
  }

  /** From now on it holds up only what builds on it. */
  holdBack(uid: string): Promise<void> {
    const now = this.context.clock.now();
    return this.meta.patchChangesInfo(({ stuck }) => ({
      stuck: { ...stuck, [uid]: getNextTurn(stuck[uid], now) },
    }));
  }

  /** Comes before the change leaves the queue, so that a page that ends in between forgets nothing. */
  async prepareLeaving(
    change: LeavingChange,
    { isRefused = false, notice, movedTo, isTold = false, leftOut = [], news = [] }: LeavingOptions = {},
  ): Promise<void> {
    const { uid, params } = change;
    const isPartial = leftOut.length > 0;
    const title = getChangeName(params);
    const refusal = isPartial
      ? { uid, leftOut }
      : {
          uid,
          title,
          notice,
          movedTo,
          events: getItemSubject(change).events,
          ...(isRefused && { text: getWrittenText(params) }),
        };
    const isNews = isRefused || isPartial || notice !== undefined || movedTo !== undefined;
    // Before anybody hears of the refusal: it is often about what others have done, such as a deletion.
    if (isRefused) await waitAtMost(this.context.clock, STANDING_WAIT_MS, this.renewFormer(uid, news));
    const refused = isNews && !isTold && !(await this.isReplaced(change)) ? [refusal] : [];
    if (isNews || (await this.isStuck(uid))) await this.letGo([uid], { changes: [change], refused });
    if (!isRefused) return;
    await this.callAsBefore(change).catch(noop);
    await this.undo([uid]);
  }

  /** Later changes know the event by the day to which a refused one has moved it. */
  private async callAsBefore(refused: LeavingChange): Promise<void> {
    const { day, variables } = refused.params;
    for (const { uid, params } of await this.listOthers(refused))
      if (isEqual(getEventUri(params.variables), getEventUri(variables)))
        await this.queue.change(uid, (newest) => ({ ...newest, day: day ?? newest.day }));
  }

  /** By another of the person that still waits: what becomes of that one is all that they have to hear. */
  private async isReplaced(change: LeavingChange): Promise<boolean> {
    // Those of the same event that came before it have left the queue.
    return (await this.listOthers(change)).some((later) => isReplaced(change.params, later.params));
  }

  /** Whether others that wait are of the series which a change splits off. */
  async isBuiltOn(change: LeavingChange): Promise<boolean> {
    const made = getMemberText(change.params.variables, 'newUID');
    return (await this.listOthers(change)).some((later) => getItemSubject(later).events.includes(made));
  }

  private async listOthers({ uid }: LeavingChange): Promise<HttpQueueItem[]> {
    // One that was just made may not be in the queue yet.
    const waiting = await Promise.all([this.queue.getAll(), this.meta.getInHand()]);
    return waiting.flat().filter((item) => item.uid !== uid);
  }

  /** What the device has put into the calendar that was chosen goes with the next sync. */
  async moveNewEvent(created: HttpQueueItem, calendar: Pick<ListedCalendar, 'uid' | 'title'>): Promise<void> {
    const [title] = getTitles((await this.queue.getAll()).filter((item) => isOfSameEvent(item, created)));
    const refused = (await this.isReplaced(created))
      ? []
      : [{ uid: created.uid, title, movedTo: calendar.title }];
    await this.letGo([created.uid], { changes: [created], refused });
    await this.queue.compact((items) => moveNewEvent(items, created, calendar.uid));
  }

  /**
   * The person does without these changes and all that builds on them; others may have got stuck since the question.
   * Gives whether that was done: not where something builds on them by now that it has not named.
   * Of one that is on its way the next sync tells what became of it. A new event that the server has got is deleted there.
   */
  async giveUp({ heldBack: named, stuck }: LateChanges): Promise<boolean> {
    // Waits for a change that is being applied.
    const items = await this.alone(() => this.queue.getAll());
    const heldBack = planSending(items, stuck).heldBack.filter(isPersons);
    if (!named.isNaming(new HeldBack(heldBack))) return false;
    const uids = heldBack.map(({ uid }) => uid);
    const created = heldBack.filter(isNewEvent);
    const copies = await this.readCopies(created.flatMap((item) => getItemSubject(item).events));
    const withdrawals = created.map((item) => toWithdrawal(item, copies));
    // Before they are gone: a page that ends in between must not leave what they did to the local copy.
    await this.letGo([], { changes: heldBack });
    await this.undo(uids);
    for (const withdrawal of withdrawals) {
      const item = await this.queue.add(createUuid(), 'DeleteEvent', withdrawal);
      // Nobody has to wait for it.
      await this.holdBack(item.uid);
      // The copy may have got the event from the server.
      await this.change(() => this.applyAnew(item)).catch(noop);
    }
    await this.queue.delete(uids);
    await this.letGo(uids);
    return true;
  }

  /**
   * The server's word on events of which the copy keeps the person's version. That is made anew on it: the change may wait
   * for days, or be given up.
   */
  async takeNews({ items }: HeldBack, news: readonly EventRecord[]): Promise<void> {
    const left = new Set(news);
    for (const item of items) {
      const { events } = getItemSubject(item);
      const ofItem = [...left].filter(({ uid }) => events.includes(uid));
      // Later changes were made on that of the first.
      for (const record of ofItem) left.delete(record);
      if (ofItem.length === 0 || addNews(item.params, ofItem) === item.params) continue;
      await this.queue.change(item.uid, (params) => addNews(params, ofItem));
      // Once the answer that has brought it is stored.
      this.change(() => this.makeAnew(item.uid)).catch(noop);
    }
  }

  forgetRefusals(uids: readonly string[]): Promise<void> {
    return this.meta.patchChangesInfo(({ refused }) => ({
      refused: refused.filter(({ uid }) => !uids.includes(uid)),
    }));
  }

  countQueue(length: number): void {
    this.context.sendStatistic('offline_queue_length', { i: { length } });
  }

  /** Answers have been stored around the change, so the copy has to be compared with the server anew. */
  private letGo(
    uids: readonly string[],
    { changes = [], refused: newlyRefused }: { changes?: LeavingChange[]; refused?: RefusedChange[] } = {},
  ): Promise<void> {
    return this.meta.patchChangesInfo(({ revision, refused, stuck, doubtful }) => ({
      revision: revision + 1,
      doubtful: [...new Set([...doubtful, ...changes.flatMap((change) => getItemSubject(change).events)])],
      // Who only tidies up knows nothing of a refusal that has been written down meanwhile.
      refused: newlyRefused
        ? [...refused.filter(({ uid }) => !uids.includes(uid)), ...newlyRefused]
        : refused,
      stuck: Object.fromEntries(Object.entries(stuck).filter(([uid]) => !uids.includes(uid))),
    }));
  }

  /** What the copy had before a change is as old as that, and has nothing of some news. */
  private async renewFormer(uid: string, news: readonly EventReference[]): Promise<void> {
    const change = (await this.queue.getAll()).find((item) => item.uid === uid);
    const copies = change?.params.former;
    if (!copies?.length) return;
    const uris = copies.map(({ uid, calendarID, recurrenceID }) => ({
      uid,
      calendar: calendarID,
      recurrenceID,
    }));
    const former = await this.getEventService().fetchAnew([...uris, ...news]);
    await this.queue.change(uid, (params) => ({ ...params, former }));
  }

  /** The copy gets back what it had before these changes of the queue. Never fails: otherwise the next sync does it. */
  private async undo(uids: readonly string[]): Promise<void> {
    await this.change(async () => {
      for (const item of await this.goBack(uids)) await this.applyAnew(item);
    }).catch((error: unknown) => this.logger.warn('failed to undo', { uids, error }));
  }

  /** Gives those that were made on these, and have to be made anew. */
  private async goBack(uids: readonly string[]): Promise<HttpQueueItem[]> {
    const { former, later } = planUndoing(await this.queue.getAll(), uids);
    const subject: ChangeSubject = { events: former.uids, calendars: [], calendarPart: 'none' };
    if (former.uids.length > 0)
      await this.raiseAndRun(subject, () => this.getEventService().writeCopies(former));
    return later;
  }

  /** Gives whether a page had ended with a change in hand. */
  private async takeOver(): Promise<boolean> {
    const isAny = await this.inHand.takeOver((uid) => this.change(() => this.makeAnew(uid)).catch(noop));
    if (isAny) this.caughtUp.dispatch();
    return isAny;
  }

  /** On what was there before it. Its page may have ended, and left all of it in the copy, a part or nothing. */
  private async makeAnew(uid: string): Promise<void> {
    const later = await this.goBack([uid]);
    const item = (await this.queue.getAll()).find((queued) => queued.uid === uid);
    // Another page may have sent it meanwhile.
    if (!item) return;
    const knownAs = await describeChange(this.executeOffline, toOperation(item), item.params).catch(noop);
    await this.queue.change(uid, (params) => ({ ...params, ...knownAs }));
    for (const change of [item, ...later]) await this.applyAnew(change);
  }

  /** For a copy that is without it. */
  private async applyAnew(item: HttpQueueItem): Promise<void> {
    const subject = getItemSubject(item);
    const former = await this.readCopies(subject.events);
    // What the server has told meanwhile is news to the person.
    await this.queue.change(item.uid, (newest) => ({
      ...newest,
      former,
      seen: newest.seen ?? newest.former,
    }));
    // What it is about may be gone. That is for the server to say.
    await this.raiseAndRun(subject, () => this.executeOffline(toOperation(item))).catch(noop);
  }

  /**
   * A screen has an event from the server before the copy does, which gets it then from there. Of a series only the rule will
   * do, which no screen has. Never fails: the device refuses what it does not know.
   */
  private async fillIn({ events }: ChangeSubject): Promise<void> {
    const shown = this.localCopy.listShown(events).filter(({ recurrenceID }) => !recurrenceID);
    if (shown.length === 0) return;
    try {
      const { changed } = await this.meta.getChangesInfo();
      const known = (await this.readCopies(events)).map(({ uid }) => uid);
      const missing = shown.filter(({ uid }) => !changed.includes(uid) && !known.includes(uid));
      if (missing.length === 0) return;
      await this.getEventService().writeCopies({ uids: [], records: toRecords(missing, this.logger) });
      // No tag speaks of them: they may be gone from the server by now.
      await this.meta.patchChangesInfo(({ revision, doubtful }) => ({
        revision: revision + 1,
        doubtful: [...new Set([...doubtful, ...missing.map(({ uid }) => uid)])],
      }));
    } catch (error) {
      this.logger.warn('failed to fill in', { events, error });
    }
  }

  async readCopies(events: readonly string[]): Promise<EventRecord[]> {
    const eventService = this.getEventService();
    return (await Promise.all([...new Set(events)].map((uid) => eventService.findCopies(uid)))).flat();
  }

  private async plan({ stuck }: ChangesInfo): Promise<SendingPlan> {
    const items = await this.queue.getAll();
    const gone = Object.keys(stuck).filter((uid) => !items.some((item) => item.uid === uid));
    // A page has ended while it took them out.
    if (gone.length > 0) this.letGo(gone).catch(noop);
    return planSending(items, stuck);
  }

  private async raiseAndRun<T>({ events }: ChangeSubject, run: () => Promise<T>): Promise<T> {
    const copy = this.meta.copyName;
    const raise = (made: readonly string[]) =>
      this.meta.patchChangesInfo(({ revision, changed }) => ({
        revision: revision + 1,
        copy,
        changed: [...new Set([...changed, ...made])],
      }));
    await raise([]);
    let made: readonly string[] = [];
    try {
      const result = await run();
      made = events;
      return result;
    } finally {
      // Another web view may have read the copy in between.
      await raise(made).catch(noop);
    }
  }

  private change<T>(work: () => Promise<T>): Promise<T> {
    const made = this.alone(work);
    this.lastChange = made.catch(noop);
    return made;
  }

  private async alone<T>(work: () => Promise<T>): Promise<T> {
    const held = await this.context.withLock(LOCAL_COPY_LOCK, async () => ({ result: await work() }));
    if (!held) throw new Error(`The lock "${LOCAL_COPY_LOCK}" was not granted`);
    return held.result;
  }

  private async report<T>(operationName: string, work: Promise<T>): Promise<T> {
    try {
      return await work;
    } catch (error) {
      reportFailure(this.context, this.logger, 'error', error, {
        issueKey: 'offline-http-queue',
        ignore: ['network'],
        keys: { operationName },
      });
      throw error;
    }
  }
}
