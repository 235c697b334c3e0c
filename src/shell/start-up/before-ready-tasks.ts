import { CoreError } from '@/foundation/errors';
import { coreLoggerDispatchSelfError } from '@/foundation/page';
import { AppLogger } from '@/telemetry/logger';

export interface StartupTask {
  /** Names the task in logs and errors. */
  name: string;
  /** The start waits for the promise; whatever else the function sets going runs on beside it. */
  fn: () => void | Promise<void>;
}

let queue: StartupTask[] = [];

export function addBeforeReadyTask(task: StartupTask): void {
  queue.push(task);
}

/** Runs every task at once, each begun in the order of the queue. The first failure is the result. */
export async function runBeforeReadyTasks(): Promise<void> {
  await Promise.all(queue.map(runTask));
  queue = [];
}

async function runTask({ name, fn }: StartupTask): Promise<void> {
  AppLogger.get().info('[runBeforeReadyTasks] run task', { name });
  try {
    await fn();
  } catch (cause) {
    const detail = { task: name };
    const error = new CoreError(`[runBeforeReadyTasks] task "${name}" error`, { cause, detail });
    AppLogger.get().error('[runBeforeReadyTasks] task error', { error, issueKey: 'br-task', keys: { name } });
    coreLoggerDispatchSelfError('br-task', error, detail);
    throw error;
  }
}
