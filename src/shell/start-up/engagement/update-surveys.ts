import { runWhenIdle } from '@/foundation/async';
import { AppLogger } from '@/telemetry/logger';
import { engagementRegistry } from './engagement-registry';

/** Lets the surveys see whether one is due for the user. Never fails. */
export async function updateSurveys(email: string): Promise<void> {
  try {
    // The user is known while the first screen is still being drawn.
    await (await runWhenIdle(engagementRegistry.loadSurveyModule)).update(email);
  } catch (error) {
    AppLogger.get().error('[updateSurveys] failed to update surveys', { error });
  }
}
