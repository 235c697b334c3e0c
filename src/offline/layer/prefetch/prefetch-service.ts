/*
 * Runs the prefetch tasks one after another and tells the callers of `sync` how they ended.
 * Requested names wait in a set, and a single loop takes the first by priority until the set is
 * empty or the service is paused. A name leaves the set when its task is done or has failed, so an
 * aborted task is still there and gets picked up again with a new run.
 */
import {
  isAbortError,
  isNetworkError,
  isTimeoutError,
  markNetworkError,
  markTimeoutError,
  toError,
} from '@/foundation/errors';
import { createSubject } from '@/foundation/state';
import type { OfflineLogger } from '@/offline/backend';
import { UnsentChangesError } from '../queue/local-changes';
import { reportFailure } from '../report-failure';
import { runCaldavTask } from './caldav-task';
import { PrefetchRun, type PrefetchServices } from './prefetch-run';

/** In the order in which they run. */
export const PREFETCH_TASK_PRIORITY = ['critical', 'caldav', 'bound'] as const;
export type PrefetchTaskName = (typeof PREFETCH_TASK_PRIORITY)[number];

type TaskEnd =
  { type: 'DONE'; task: PrefetchTaskName } | { type: 'FAIL'; task: PrefetchTaskName; error: unknown };

/**
 * Carries the cause's message and copies its network and timeout marks, so that callers can test
 * this error as they would the cause.
 */
export class PrefetchTaskFailedError extends Error {
  override readonly name = 'PrefetchTaskFailedError';

  constructor(task: PrefetchTaskName, cause: unknown) {
    super(`sync failed on task "${task}"\n\t${toError(cause).message}`);
    this.cause = cause;
    markNetworkError(this, isNetworkError(cause));
    markTimeoutError(this, isTimeoutError(cause));
  }
}

async function runCriticalTask({ services, logger, stored }: PrefetchRun): Promise<void> {
  const { addressbookService, context, fetchService, metaService } = services;
  logger.info('fetch critical resources');
  // The mark waits for the user to be stored but not for the contacts, though a failure to load
  // those still fails the task.
  await Promise.all([
    fetchService.fetchUser(stored).then(() => metaService.markCriticalApiResourceSyncDone()),
    context.settings.preloadsAddressBook && addressbookService.preloadContacts(),
  ]);
}

async function runBoundTask(run: PrefetchRun): Promise<void> {
  const { fetchService, metaService } = run.services;
  const [bound, { bound: synced }] = await Promise.all([run.getMaxSyncBound(), metaService.getSyncInfo()]);
  // Where an earlier run has finished, the walk begins at the edges it reached; otherwise it
  // begins at today.
  const starts = synced.syncedBound;
  run.logger.info('fetch bound resources', { bound, syncedBound: starts });
  await run.makeIntervalSteps((interval) => fetchService.fetchHolidays(interval, run.stored), {
    bound,
    starts,
  });
  // Set after the last step, so a run that was cut short is repeated from the old edges.
  await metaService.markBoundApiResourceSyncDone(bound);
}

const TASKS: Record<PrefetchTaskName, (run: PrefetchRun) => Promise<void>> = {
  critical: runCriticalTask,
  caldav: runCaldavTask,
  bound: runBoundTask,
};

/** Fills the local copy from the server, one task at a time, and makes way for the person's changes. */
export class PrefetchService {
  private readonly logger: OfflineLogger;
  /**
   * Holds the waiting tasks and the running one alike. Asking for a task that is already under way
   * therefore joins that run.
   */
  private readonly tasks = new Set<PrefetchTaskName>();
  private readonly ends = createSubject<TaskEnd>();
  private isPaused = false;
  private isProcessing = false;
  private activeController: AbortController | undefined;

  constructor(private readonly services: PrefetchServices) {
    this.logger = services.context.loggerSpace.scope('offline-prefetch');
  }

  get isCaldavSyncRunning(): boolean {
    return this.tasks.has('caldav');
  }

  /** Fails as soon as any task does. */
  sync(tasks: readonly PrefetchTaskName[]): Promise<void> {
    const awaited = new Set(tasks);
    if (awaited.size === 0) return Promise.resolve();
    for (const task of tasks) this.tasks.add(task);
    // The loop starts before the subscription exists, but an end is dispatched after at least one
    // `await`, when the subscription below is in place.
    void this.processQueue();
    return new Promise((resolve, reject) => {
      const unsubscribe = this.ends.subscribe((end) => {
        // Suppose caldav and bound are awaited: the end of critical changes nothing, caldav leaves
        // one name, and bound resolves the promise. A failure rejects at once, even that of a task
        // not asked for here.
        awaited.delete(end.task);
        if (end.type === 'DONE' && awaited.size > 0) return;
        unsubscribe();
        if (end.type === 'DONE') resolve();
        else reject(new PrefetchTaskFailedError(end.task, end.error));
      });
    });
  }

  /** The running task begins anew after `resume`. */
  pause(): void {
    this.logger.warn('pause prefetch');
    // Set before the abort, so that the loop finds no next task once the run has given way.
    this.isPaused = true;
    this.activeController?.abort();
  }

  /** The same for a task that may have asked too early. */
  beginAnew(): void {
    this.activeController?.abort();
  }

  resume(): void {
    this.logger.warn('resume prefetch');
    this.isPaused = false;
    void this.processQueue();
  }

  private async processQueue(): Promise<void> {
    // One loop at a time. Names added meanwhile are seen by the running one, which asks anew after
    // each task.
    if (this.isProcessing) return;
    this.isProcessing = true;
    for (let task = this.getNextTask(); task; task = this.getNextTask()) await this.runTask(task);
    this.activeController = undefined;
    this.isProcessing = false;
  }

  private getNextTask(): PrefetchTaskName | undefined {
    return this.isPaused ? undefined : PREFETCH_TASK_PRIORITY.find((task) => this.tasks.has(task));
  }

  private async runTask(task: PrefetchTaskName): Promise<void> {
    // An abort signal cannot be reset, so each attempt needs a run of its own.
    const run = new PrefetchRun(this.services, this.logger);
    const { controller } = run;
    this.activeController = controller;
    try {
      await TASKS[task](run);
      this.end({ type: 'DONE', task });
    } catch (error) {
      // No end is dispatched for an abort from outside, so callers of `sync` go on waiting. The
      // check has to come before the abort below, which would make a real failure look the same.
      if (controller.signal.aborted) {
        this.logger.warn('prefetch aborted by controller', { task });
        return;
      }
      // What else the task has under way must not write beside the next one.
      controller.abort();
      this.end({ type: 'FAIL', task, error });
      if (error instanceof UnsentChangesError || isAbortError(error)) return;
      reportFailure(this.services.context, this.logger, 'run prefetch task failed', error, {
        detail: { task },
        issueKey: 'offline-prefetch',
        ignore: ['network'],
        keys: { action: `prefetch-task:${task}` },
      });
    }
  }

  private end(end: TaskEnd): void {
    // Removed before the dispatch, so that a subscriber can ask for the same task again and have
    // it stay in the set.
    this.tasks.delete(end.task);
    this.ends.dispatch(end);
  }
}
