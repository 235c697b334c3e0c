import { createTurns } from '@/foundation/async';
import { AbortCtrl } from '../models/abort-ctrl';
import { isDeepEqual } from '../models/comparison/is-deep-equal';
import { lazyValue } from '../models/objects/property-descriptors';
import { RevisionTransaction } from '../models/transactions/revision-transaction';
import { type Listener, Subject, type Subscribable } from './subject';

interface ActionMeta<A> {
  /** A random text, the same for every read. */
  readonly uid: string;
  readonly arg: A;
  /** Whether an abort had been requested when the run was rejected. */
  readonly aborted: boolean;
}

interface RecordOf<A, State extends string, R, E> {
  readonly type: string;
  readonly state: State;
  readonly payload: R;
  readonly error: E;
  readonly meta: ActionMeta<A>;
}

export type PendingRecord<A = unknown> = RecordOf<A, 'pending', undefined, null>;
export type FulfilledRecord<A = unknown, R = unknown> = RecordOf<A, 'fulfilled', R, null>;
export type RejectedRecord<A = unknown> = RecordOf<A, 'rejected', undefined, unknown>;

/** What is known of one run: a single object, brought up to date in place. */
export type GlobalActionRecord<A = unknown, R = unknown> =
  PendingRecord<A> | FulfilledRecord<A, R> | RejectedRecord<A>;

/** One run. It completes with its record, or fails with it. */
export interface GlobalAction<A = unknown, R = unknown> extends Promise<FulfilledRecord<A, R>> {
  readonly type: string;
  readonly state: GlobalActionRecord['state'];
  readonly action: GlobalActionRecord<A, R>;
  /** Rejects a pending run with the reason; the handler goes on unless it watches its signal. */
  readonly abort: (reason?: unknown) => void;
}

export interface ActionContext {
  readonly uid: string;
  readonly signal: AbortSignal;
}

export type ActionHandler<A, R> = (argument: A, context: ActionContext) => R | PromiseLike<R>;

export interface ActionOptions<R> {
  /** A call with an equal argument shares the run that is still pending. */
  dedup?: boolean;
  /** Runs with the same key, of whichever action, follow one another. */
  queue?: unknown;
  /** Holds the model attributes that change during the run against older server data. */
  transaction?: boolean;
  /** Its result takes the place of a failure. */
  unhandledRejection?: (failure: unknown) => R | PromiseLike<R>;
}

/** An action without an argument is called without one. */
type Arguments<A> = undefined extends A ? [argument?: A] : [argument: A];

export interface GlobalActionCreator<A = unknown, R = unknown> {
  (...args: Arguments<A>): GlobalAction<A, R>;
  readonly type: string;
  /** The pending runs, oldest first. */
  readonly activeList: readonly GlobalAction<A, R>[];
  readonly any: Subscribable<GlobalActionRecord<A, R>>;
  readonly pending: Subscribable<PendingRecord<A>>;
  readonly fulfilled: Subscribable<FulfilledRecord<A, R>>;
  readonly rejected: Subscribable<RejectedRecord<A>>;
}

/** Of the handlers that are queued under a key. */
const turns = createTurns<unknown>();

/** Makes a named asynchronous operation whose runs stores and screens can follow. */
export function createGlobalAction<A = void, R = unknown>(
  type: string,
  handler: ActionHandler<A, R>,
  options: ActionOptions<R> = {},
): GlobalActionCreator<A, R> {
  const subject = new Subject<GlobalActionRecord<A, R>>();
  const activeList: GlobalAction<A, R>[] = [];

  function create(argument: A): GlobalAction<A, R> {
    if (options.dedup) {
      const same = activeList.find(({ action }) => isSameArgument(action.meta.arg, argument));
      if (same) return same;
    }
    const record = createRecord<A, R>(type, argument);
    const transaction = options.transaction ? RevisionTransaction.start() : undefined;
    const cancellation = createCancellation(() => record.state === 'pending');
    const context: ActionContext = {
      get uid() {
        return record.meta.uid;
      },
      get signal() {
        return cancellation.getSignal();
      },
    };

    function settle(result: Partial<MutableRecord<A, R>>): void {
      Object.assign(record, result);
      void activeList.splice(activeList.indexOf(run), 1);
      try {
        if (result.state === 'fulfilled') transaction?.commit();
        else transaction?.rollback();
      } finally {
        subject.dispatch(record as GlobalActionRecord<A, R>);
      }
    }

    const handled = startHandler(() => handler(argument, context), options.queue);
    const outcome = Promise.race([handled, cancellation.failure]);
    const { unhandledRejection } = options;
    const promise = (unhandledRejection ? outcome.catch(unhandledRejection) : outcome).then(
      (payload) => {
        settle({ state: 'fulfilled', payload });
        return record as FulfilledRecord<A, R>;
      },
      (error: unknown) => {
        record.meta.aborted = cancellation.isRequested();
        settle({ state: 'rejected', error });
        return Promise.reject(record);
      },
    );
    const run = toGlobalAction(promise, record, cancellation.abort);
    activeList.push(run);
    subject.dispatch(record as GlobalActionRecord<A, R>);
    return run;
  }

  return Object.defineProperties(create, {
    type: { value: type, enumerable: true },
    activeList: { value: activeList, enumerable: true },
    any: { value: { subscribe: subject.subscribe }, enumerable: true },
    pending: { value: onlyIn(subject, 'pending'), enumerable: true },
    fulfilled: { value: onlyIn(subject, 'fulfilled'), enumerable: true },
    rejected: { value: onlyIn(subject, 'rejected'), enumerable: true },
  }) as unknown as GlobalActionCreator<A, R>;
}

interface MutableRecord<A, R> {
  readonly type: string;
  state: GlobalActionRecord['state'];
  payload: R | undefined;
  error: unknown;
  readonly meta: { readonly uid: string; readonly arg: A; aborted: boolean };
}

function createRecord<A, R>(type: string, arg: A): MutableRecord<A, R> {
  const getUid = lazyValue(() => String(Math.random()));
  return {
    type,
    state: 'pending',
    payload: undefined,
    error: null,
    meta: {
      get uid() {
        return getUid();
      },
      arg,
      aborted: false,
    },
  };
}

function isSameArgument(first: unknown, second: unknown): boolean {
  return first === second || (Boolean(first) && Boolean(second) && isDeepEqual(first, second));
}

/** Calls the handler at once, or, with a key, when the last one queued under it has ended. */
function startHandler<R>(call: () => R | PromiseLike<R>, queueKey: unknown): Promise<R> {
  if (queueKey === undefined || queueKey === null) {
    return new Promise((resolve) => resolve(call()));
  }
  return turns.take(queueKey, call);
}

interface Cancellation {
  /** Fails when the run is aborted, and never ends otherwise. */
  failure: Promise<never>;
  getSignal(): AbortSignal;
  abort(reason?: unknown): void;
  isRequested(): boolean;
}

function createCancellation(isPending: () => boolean): Cancellation {
  let reason: unknown;
  let isRequested = false;
  let fail: (error: unknown) => void = () => {};
  const failure = new Promise<never>((_resolve, reject) => {
    fail = reject;
  });
  const getController = lazyValue(() => {
    const controller = new AbortCtrl();
    controller.signal.addEventListener('abort', () => fail(reason || new Error('Aborted')));
    return controller;
  });
  return {
    failure,
    getSignal: () => getController().signal,
    abort(givenReason) {
      if (!isPending()) return;
      reason = givenReason;
      isRequested = true;
      getController().abort(givenReason);
    },
    isRequested: () => isRequested,
  };
}

function toGlobalAction<A, R>(
  promise: Promise<FulfilledRecord<A, R>>,
  record: MutableRecord<A, R>,
  abort: (reason?: unknown) => void,
): GlobalAction<A, R> {
  return Object.defineProperties(promise, {
    type: { value: record.type, enumerable: true },
    state: { get: () => record.state, enumerable: true },
    action: { value: record, enumerable: true },
    abort: { value: abort, enumerable: true },
  }) as GlobalAction<A, R>;
}

function onlyIn<A, R>(
  subject: Subject<GlobalActionRecord<A, R>>,
  state: GlobalActionRecord['state'],
): Subscribable<GlobalActionRecord<A, R>> {
  return {
    subscribe: (listener: Listener<GlobalActionRecord<A, R>>) =>
      subject.subscribe((record) => {
        if (record.state === state) listener(record);
      }),
  };
}
