import { CSAT_TRIGGERS } from '@/config/constants';
import { isArray, isObject, isString } from '@/foundation/guards';
import { AppLogger } from '@/telemetry/logger';
import type { Middleware } from '@/telemetry/radar';
import { EventsLogger } from './events-logger';

interface SurveyTriggerRule {
  /** The trigger to record. */
  event?: unknown;
  /** The statistics that fire it. */
  radars: unknown[];
}

export const feedbackEventsLogger = new EventsLogger();

function isTriggerRule(value: unknown): value is SurveyTriggerRule {
  return isObject(value) && isArray(value.radars);
}

const rules = isArray(CSAT_TRIGGERS) ? CSAT_TRIGGERS.filter(isTriggerRule) : [];

/** Every statistic of the page passes here, unchanged: by them the surveys learn what the user has done. */
export const handleVexorSend: Middleware = (t, params, ga) => {
  const trigger = rules.find(({ radars }) => radars.includes(t))?.event;
  if (isString(trigger) && trigger) {
    feedbackEventsLogger.push(trigger);
    AppLogger.get().info('[feedback#handleVexorSend] push trigger', { trigger });
  }
  return { t, params, ga };
};
