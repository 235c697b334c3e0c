/*
 * Wires the survey loader to the application: configuration constants, theme, feature flags,
 * telemetry and the root element for the card. The first successful call builds the loader, and
 * every call that gets that far registers the telemetry middleware and then starts observing.
 * Configured surveys are checked one by one on the way in.
 */
import { features } from '@/config';
import {
  CSAT_API_BASE_URL,
  CSAT_DISABLED,
  CSAT_DOMAIN,
  CSAT_DRY_RUN,
  CSAT_FORCE_SHOW_SURVEY_ID,
  CSAT_LOG_LEVEL,
  CSAT_PROJECT,
  CSAT_STYLES,
  CSAT_SUCCESS_HIDE_TIMEOUT,
  CSAT_SURVEYS,
} from '@/config/constants';
import { isArray, isPlainObject } from '@/foundation/guards';
import { isFormPage } from '@/navigation';
import { AppLogger } from '@/telemetry/logger';
import { addMiddleware, getVexor } from '@/telemetry/radar';
import { selectIsDarkTheme } from '@/ui/theme';
import { createCardRoot } from '../card-root';
import { FeedbackLoader } from './loaders/feedback-loader';
import { isSurveyConfig, type SurveyConfig } from './survey-config';
import { feedbackEventsLogger, handleVexorSend } from './triggers/handle-vexor-send';

/**
 * Stays undefined if building the loader throws, so the next call tries again.
 */
let feedbackLoader: FeedbackLoader | undefined;

/** Starts the surveys for the signed-in user. They run for the page's life; no failure reaches the caller. */
export async function update(email: string): Promise<void> {
  if (CSAT_DISABLED) return;
  try {
    // Later calls keep the loader with the email and theme of the first one.
    feedbackLoader ??= createFeedbackLoader(email, selectIsDarkTheme().isDarkTheme);
    addMiddleware(handleVexorSend);
    feedbackLoader.observe();
    AppLogger.get().info('[feedback#update] init feedback');
  } catch (error) {
    AppLogger.get().error('[feedback#update] failed to init feedback', { error });
  }
}

function createFeedbackLoader(email: string, darkTheme: boolean): FeedbackLoader {
  return new FeedbackLoader(readSurveys(), {
    forceShowSurveyId: CSAT_FORCE_SHOW_SURVEY_ID,
    apiBaseUrl: CSAT_API_BASE_URL,
    // Asks at each call, so the answer follows the current page. A form page answers with a
    // rejection that carries the reason, not with a value.
    checkBeforeUpdate: async () => (isFormPage() ? Promise.reject('form_page') : undefined),
    loggerOptions: { consoleLog: true, logLevel: CSAT_LOG_LEVEL },
    surveyLoaderOptions: {
      email,
      dryRun: CSAT_DRY_RUN,
      // Looked up when something is sent, not when the loader is built.
      radar: (name, params) => getVexor().sendToVexor(name, params),
      checkFeature: (feature) => features.has(feature),
      eventsLogger: feedbackEventsLogger,
      frameLoaderOptions: {
        domain: CSAT_DOMAIN,
        project: CSAT_PROJECT,
        darkTheme,
        successHideTimeout: CSAT_SUCCESS_HIDE_TIMEOUT,
        styles: isPlainObject(CSAT_STYLES) ? CSAT_STYLES : {},
        rootElement: createCardRoot(),
      },
    },
  });
}

/**
 * A setting that isn't an array counts as no surveys. One malformed entry among three is logged
 * and dropped, and the other two remain.
 */
function readSurveys(): SurveyConfig[] {
  return (isArray(CSAT_SURVEYS) ? CSAT_SURVEYS : []).flatMap((survey) => {
    if (isSurveyConfig(survey)) return [survey];
    AppLogger.get().warn('[feedback#readSurveys] skip malformed survey', { survey });
    return [];
  });
}
