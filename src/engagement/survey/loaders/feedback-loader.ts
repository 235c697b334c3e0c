/*
 * Coordinates the surveys of one user: it asks their loaders in the configured order and stops at
 * the first that can be shown. A single promise, activeSurveyId, stands for both the running
 * evaluation and the survey on screen, so calls from the page, from ticks, from triggers and from
 * delay timers join it instead of starting another. The place becomes free when an evaluation
 * fails, when the frame closes or through close(). After that the next update evaluates anew, with
 * the quarantine's results forgotten.
 */
import { surveyHost } from '@/config/default-addresses';
import { noop } from '@/foundation/functions';
import { isString } from '@/foundation/guards';
import { feedbackLogger } from '../feedback-logger';
import { FeedbackStorage, type SurveyStorage } from '../feedback-storage';
import { SurveyService } from '../service/survey-service';
import type { SurveyConfig } from '../survey-config';
import { createClientId } from './create-client-id';
import { copyOptions, type FeedbackLoaderOptions, getUserId, logConstruction } from './loader-options';
import { SurveyLoader } from './survey-loader';
import { SurveyQuarantine } from './survey-quarantine';
import type { SurveyRadarName } from './survey-radar-name';

const KIT_VERSION = '5.0.1';
const TICK_INTERVAL_MS = 30000;

const logger = feedbackLogger.get('FeedbackLoader');

/** Evaluates all surveys again and again, one evaluation at a time, and shows at most one. */
export class FeedbackLoader {
  readonly options: FeedbackLoaderOptions = {};
  readonly surveyLoaders: readonly SurveyLoader[] = [];
  readonly surveyService = new SurveyService();
  /**
   * Created before the constructor body runs, so at that moment options and surveyLoaders are
   * still the empty defaults; they have to be read from the loader later.
   */
  readonly quarantine = new SurveyQuarantine(this);
  /** Set while an evaluation runs and for as long as its survey is shown: nothing else guards against a second. */
  private activeSurveyId: Promise<number> | undefined;
  private isObserving = false;
  private observerTimeoutId: ReturnType<typeof setTimeout> | undefined;

  /** Stands for the user where there is no e-mail. */
  static getClientId(storage: SurveyStorage = new FeedbackStorage()): string {
    const stored = storage.get('clientId');
    // An empty or non-string value counts as missing and is replaced by a new id.
    if (isString(stored) && stored) return stored;
    const clientId = createClientId();
    storage.set('clientId', clientId);
    return clientId;
  }

  constructor(
    readonly surveys: readonly SurveyConfig[],
    options: FeedbackLoaderOptions = {},
  ) {
    // Comes first so that the construction line below already follows the caller's log settings.
    feedbackLogger.processLoggerOptions(options.loggerOptions);
    logConstruction(logger, { version: KIT_VERSION, surveys, options });
    const eventsLogger = options.surveyLoaderOptions?.eventsLogger;
    eventsLogger?.setLogger(feedbackLogger.get('EventsLogger'));
    eventsLogger?.setTriggerCallback(() => void this.updateQuietly());

    // Without a user the loader stays usable but empty: there are no survey loaders, so update()
    // rejects with undefined.
    if (!getUserId(options.surveyLoaderOptions)) {
      logger.error('❌ В конфиге нет ни email, ни clientId (constructor, no user)');
      return;
    }
    // Must precede the next line, because createSurveyLoader reads this.options.
    this.options = copyOptions(options);
    this.surveyLoaders = surveys.map((survey) => this.createSurveyLoader(survey));
    this.surveyService = new SurveyService(options.apiBaseUrl ?? `https://${surveyHost}/api/v1`);
  }

  /** Resolves with the id of the survey that is shown; else rejects with the last survey's reason. */
  update(): Promise<number> {
    // Joined calls return before addUpdate, so they open no log group of their own. While a survey
    // is shown they resolve with its id and check nothing.
    if (this.activeSurveyId) return this.activeSurveyId;
    feedbackLogger.addUpdate();
    logger.warn('update');
    return this.occupy(this.evaluate());
  }

  /**
   * Waits for a running evaluation first, so a survey that is just about to appear is closed as
   * well. With nothing active, findLoader gets undefined and finds no loader.
   */
  async close(): Promise<void> {
    try {
      this.findLoader(await this.activeSurveyId)?.close();
    } catch {
      // Nothing was shown, and the failed evaluation has cleared up after itself.
      return;
    }
    this.resetActiveSurveyId();
  }

  async forceShowSurvey(surveyId: number): Promise<number> {
    logger.info(`forceShowSurvey method, survey_id: ${surveyId}`);
    const loader = this.findLoader(surveyId);
    if (!loader) {
      logger.error(
        `❌ В конфиге не найден принудительный опрос (forceShowSurvey method, NOT FIND) survey_id ${surveyId}`,
      );
      return Promise.reject('survey_does_not_exist');
    }
    // Frees the place before it is taken again; otherwise the running evaluation could still show
    // its survey beside the forced one.
    await this.close();
    return this.occupy(loader.update(true));
  }

  setDarkTheme(isDark: boolean): void {
    for (const loader of this.surveyLoaders) loader.setDarkTheme(isDark);
  }

  async isVisible(): Promise<boolean> {
    // Waits for a running evaluation. A refusal becomes undefined through noop and counts as not
    // visible, as does an empty place.
    return (await this.activeSurveyId?.catch(noop)) !== undefined;
  }

  /**
   * The first tick runs at once. A second call while observing changes nothing, not even the
   * interval.
   */
  observe(intervalMs = TICK_INTERVAL_MS): void {
    if (this.isObserving) return;
    logger.info(`observe with timeout: ${intervalMs}`);
    this.isObserving = true;
    void this.observerTick(intervalMs);
  }

  /**
   * Does not interrupt a running evaluation; its tick finds isObserving false afterwards and plans
   * no other.
   */
  disconnect(): void {
    clearTimeout(this.observerTimeoutId);
    this.isObserving = false;
  }

  getUserId(): string {
    return getUserId(this.options.surveyLoaderOptions);
  }

  sendRadar(name: SurveyRadarName): void {
    const { radar, dryRun = false } = this.options.surveyLoaderOptions ?? {};
    radar?.(name, { userId: this.getUserId(), dryRun });
  }

  resetActiveSurveyId(): void {
    this.activeSurveyId = undefined;
    this.quarantine.forgetResults();
  }

  private async observerTick(intervalMs: number): Promise<void> {
    // The next timer starts after the evaluation has ended, so the interval is a pause between
    // evaluations and slow ones cannot pile up.
    await this.updateQuietly();
    Object.assign(globalThis, { __DEBUG_CSAT_UPDATED: 1 });
    // Observing may have ended and begun again during the evaluation: two ticks have joined it, one goes on.
    clearTimeout(this.observerTimeoutId);
    if (this.isObserving)
      this.observerTimeoutId = setTimeout(() => void this.observerTick(intervalMs), intervalMs);
  }

  private async updateQuietly(): Promise<void> {
    await this.update().catch(noop);
  }

  private occupy(result: Promise<number>): Promise<number> {
    this.activeSurveyId = result;
    // The handler hangs on a side branch: the caller still receives the original promise with its
    // rejection.
    result.catch(() => this.resetActiveSurveyId());
    return result;
  }

  private async evaluate(): Promise<number> {
    const { forceShowSurveyId, checkBeforeUpdate } = this.options;
    const forced = this.findLoader(forceShowSurveyId);
    // An unknown forced id is logged, and the evaluation goes on with the usual checks.
    if (forceShowSurveyId && !forced) {
      logger.error(
        `❌ В конфиге не найден принудительный опрос (update, force show, NOT FIND) survey_id ${forceShowSurveyId}`,
      );
    }
    // Awaiting yields even where no check is configured, so occupy has stored the promise before
    // the first loader runs.
    await checkBeforeUpdate?.();
    if (forced) return forced.update(true);

    let lastReason: unknown;
    for (const loader of this.surveyLoaders) {
      try {
        // The await matters: without it a rejection would leave the method past the catch, and the
        // remaining surveys would not be tried.
        return await loader.update();
      } catch (reason) {
        lastReason = reason;
      }
    }
    throw lastReason;
  }

  private findLoader(surveyId: number | undefined): SurveyLoader | undefined {
    return this.surveyLoaders.find(({ id }) => id === surveyId);
  }

  private createSurveyLoader(survey: SurveyConfig): SurveyLoader {
    const { frameLoaderOptions, ...options } = this.options.surveyLoaderOptions ?? {};
    return new SurveyLoader(survey, {
      ...options,
      // These three stand after the spread and so replace hooks of the same names in the caller's
      // options.
      checkBeforeHalvik: () => this.quarantine.checkSurveyBeforeHalvik(survey),
      checkBeforeShow: () => this.quarantine.checkSurveyBeforeShow(survey),
      // Lets a survey's delay and trigger timers start an evaluation of all surveys, not just of
      // their own.
      updateAllSurveys: () => void this.updateQuietly(),
      frameLoaderOptions: {
        ...frameLoaderOptions,
        // Runs the caller's handler too, then frees the place; otherwise update() would keep
        // returning the id of the closed survey.
        onClose: () => {
          frameLoaderOptions?.onClose?.();
          this.resetActiveSurveyId();
        },
      },
    });
  }
}
