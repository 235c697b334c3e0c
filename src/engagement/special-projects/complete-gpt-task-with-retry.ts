import { MailApiService } from '@/client/rest';
import { sleep } from '@/foundation/async';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import type { GamificationTaskId } from './gamification-task-id';

/** No answer, a time-out, a failure, unavailable: the next attempt may fare better. */
const retriedStatuses: readonly number[] = [0, 408, 500, 503];

/** Tells the server that the user has done a step of a campaign. Never fails: nobody waits for it. */
export async function completeGptTaskWithRetry(
  taskId: GamificationTaskId,
  retries = 3,
  delayMs = 1000,
): Promise<void> {
  const { ok, error } = await MailApiService.get().completeGamificationPromoTask({ taskId });
  if (ok) {
    AppLogger.get().info('[completeGptTaskWithRetry] gpt task completed', { taskId });
    getVexor().send('spec_project_task_complete', { dwh: { taskId } });
    return;
  }

  const response = MailApiService.findErrorResponse(error);
  if (!response) {
    AppLogger.get().error('[completeGptTaskWithRetry] gpt task complete failed', { error, taskId });
    return;
  }

  const reason = { status: response.status, body: response.body };
  getVexor().send('spec_project_task_error', { dwh: { taskId, status: reason.status } });
  if (retries > 0 && retriedStatuses.includes(reason.status)) {
    AppLogger.get().warn('[completeGptTaskWithRetry] gpt task rpc retry', { taskId, reason });
    await sleep(delayMs);
    return completeGptTaskWithRetry(taskId, retries - 1, delayMs * 2);
  }

  AppLogger.get().error('[completeGptTaskWithRetry] gpt task rpc error', { taskId, reason, error });
  getVexor().send('complete_gpt_task_error', { rlog: 'complete_gpt_task_error', rlog_message: reason });
}
