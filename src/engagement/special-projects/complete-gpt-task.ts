import { sleep } from '@/foundation/async';
import { AppLogger } from '@/telemetry/logger';
import type { GamificationTaskId } from './gamification-task-id';

/** Reports a step of a campaign. The mail API's code is heavy, so it comes only now. Never fails. */
export async function completeGptTask(taskId: GamificationTaskId): Promise<void> {
  try {
    const { completeGptTaskWithRetry } = await import('./complete-gpt-task-with-retry');
    await completeGptTaskWithRetry(taskId);
  } catch (error) {
    AppLogger.get().error('[completeGptTaskWithRetry] gpt task complete failed', { error, taskId });
  }
}

const LONGEST_WAIT_MS = 2000;

/** For a step that closes the web view, which would end the request. But nobody is kept waiting for long. */
export function completeGptTaskBeforeClosing(taskId: GamificationTaskId): Promise<void> {
  return Promise.race([completeGptTask(taskId), sleep(LONGEST_WAIT_MS)]);
}
