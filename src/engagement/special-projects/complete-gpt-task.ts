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
