import { useCallback, useEffect, useRef, useState, useSyncExternalStore } from 'react';
import type {
  FulfilledRecord,
  GlobalAction,
  GlobalActionCreator,
  GlobalActionRecord,
  PendingRecord,
  RejectedRecord,
} from '../global-action';
import { holdRun } from './run-holders';
import { useLatestRef } from './use-latest-ref';
import { useMemoArg } from './use-memo-arg';

type Arguments<A, R> = Parameters<GlobalActionCreator<A, R>>;

/** Starts a run with the first render, and again whenever the argument has another content. */
export function useGlobalAction<A, R>(
  creator: GlobalActionCreator<A, R>,
  ...args: Arguments<A, R>
): [record: GlobalActionRecord<A, R>, run: GlobalAction<A, R>] {
  const keptArgs = useMemoArg(args);
  const started = useRef<{ args: Arguments<A, R>; run: GlobalAction<A, R> } | null>(null);
  if (started.current?.args !== keptArgs) {
    const run = creator(...keptArgs);
    // The record tells of a failure; nobody else waits for this run.
    run.catch(() => {});
    started.current = { args: keptArgs, run };
  }
  const { run } = started.current;

  useEffect(() => holdRun(run), [run]);
  const subscribe = useCallback(
    (listener: () => void) => {
      let isWaiting = true;
      const notify = () => {
        if (isWaiting) listener();
      };
      run.then(notify, notify);
      return () => {
        isWaiting = false;
      };
    },
    [run],
  );
  const getState = () => run.state;
  useSyncExternalStore(subscribe, getState, getState);
  return [run.action, run];
}

export interface DispatchStatus {
  loading: boolean;
  /** Of the last run that failed, until one succeeds. */
  error: unknown;
  /** How many runs are pending. */
  active: number;
}

/** A function that starts runs, and how the action is doing, whoever started it. */
export function useGlobalActionDispatch<A, R>(
  creator: GlobalActionCreator<A, R>,
): [dispatch: (...args: Arguments<A, R>) => GlobalAction<A, R>, status: DispatchStatus] {
  const [failure, setFailure] = useState<{ error: unknown } | null>(null);
  const getActive = () => creator.activeList.length;
  const active = useSyncExternalStore(creator.any.subscribe, getActive, getActive);

  const dispatch = useCallback(
    (...args: Arguments<A, R>) => {
      const run = creator(...args);
      run.then(
        () => setFailure(null),
        (record: RejectedRecord<A>) => setFailure({ error: record.error }),
      );
      return run;
    },
    [creator],
  );
  return [dispatch, { loading: active > 0, error: failure ? failure.error : null, active }];
}

/** Called with every record of an action, or with those of one state. */
export type ActionListener<A, R> =
  | ((record: GlobalActionRecord<A, R>) => void)
  | {
      pending?: (record: PendingRecord<A>) => void;
      fulfilled?: (record: FulfilledRecord<A, R>) => void;
      rejected?: (record: RejectedRecord<A>) => void;
    };

export function useGlobalActionSubscribe<A, R>(
  creator: GlobalActionCreator<A, R>,
  listener: ActionListener<A, R>,
): void {
  const latest = useLatestRef(listener);
  useEffect(
    () =>
      creator.any.subscribe((record) => {
        const handler = latest.current;
        if (typeof handler === 'function') handler(record);
        else if (record.state === 'pending') handler.pending?.(record);
        else if (record.state === 'fulfilled') handler.fulfilled?.(record);
        else handler.rejected?.(record);
      }),
    [creator, latest],
  );
}
