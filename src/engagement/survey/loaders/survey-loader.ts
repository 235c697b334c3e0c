/*
 * Takes one survey from its checks to an open frame. `update` awaits `passChecks`, where the first
 * failed check ends the chain by returning the promise of `refuse`, and a rejection there keeps
 * `show` from being reached. `show` and `close` drive the one frame loader made in the constructor
 * and report to the optional radar callback. Checks such as the delay and the triggers are
 * inherited; their order, and the points where the hooks from the options run, are fixed here.
 */
import { FeedbackStorage } from '../feedback-storage';
import { FrameLoader } from '../frame/frame-loader';
import { hasOwnPauses } from '../rules/quarantine-props';
import { getDayStart } from '../rules/utc-days';
import type { SurveyConfig } from '../survey-config';
import { logConstruction, type SurveyLoaderOptions } from './loader-options';
import { type RefusalReason, refuse } from './refusals';
import { SurveyChecks } from './survey-checks';
import { SurveyRadarName } from './survey-radar-name';

/** Shows one survey when all its checks pass. */
export class SurveyLoader extends SurveyChecks {
  private readonly frameLoader: FrameLoader;

  constructor(survey: SurveyConfig, options: SurveyLoaderOptions) {
    super(survey, options);
    logConstruction(this.logger, { survey, options });
    const { email, clientId, frameLoaderOptions } = this.options;
    // The email and client id come after the spread, so they win over fields of the same name in
    // `frameLoaderOptions`.
    this.frameLoader = new FrameLoader(this.id, {
      ...frameLoaderOptions,
      email,
      clientId,
      internal: Boolean(survey.internal),
    });
  }

  /** Resolves with the survey's id when it is shown, and rejects with the reason when it is not. */
  async update(skipChecks = false): Promise<number> {
    // Skipping leaves out the hooks and the dry-run refusal too, since they are steps of
    // `passChecks`.
    if (skipChecks) this.logger.info(`✅ Игнор проверок (update, skipChecks) survey_id: ${this.id}`);
    else await this.passChecks();
    this.show();
    return this.id;
  }

  show(): void {
    this.logger.warn(`🎉 Показ опроса (update, show) survey_id: ${this.id}`);
    this.frameLoader.open();
    // The start of the UTC day is stored, not the moment: a show at 23:50 UTC is kept as 00:00 of
    // that day.
    this.storage.set('lastShow', getDayStart(Date.now()));
    this.sendRadar(SurveyRadarName.Show);
  }

  close(): void {
    this.frameLoader.close();
    this.sendRadar(SurveyRadarName.Close);
  }

  setDarkTheme(isDark: boolean): void {
    this.frameLoader.setDarkTheme(isDark);
    this.sendRadar(isDark ? SurveyRadarName.EnableDarkMode : SurveyRadarName.DisableDarkMode);
  }

  sendRadar(name: SurveyRadarName): void {
    const { radar, dryRun = false } = this.options;
    radar?.(name, { userId: this.getUserId(), permille: this.survey.permille, surveyId: this.id, dryRun });
  }

  /** The order matters: a delay begins only once the feature is on, and the service is asked last. */
  private async passChecks(): Promise<void> {
    if (!this.canRemember()) return this.refuse('local_storage_disabled');
    if (!this.checkFeature()) return this.refuse('feature_check_fail');
    if (!this.checkDelay()) return this.refuse('delay_check_fail');
    if (!(await this.checkShowConditions())) return this.refuse('conditions_check_fail');
    // Only a survey with pauses of its own is checked here; `SurveyQuarantine` handles the common
    // ones.
    if (hasOwnPauses(this.survey) && !this.checkLastShow()) return this.refuse('last_show_check_fail');
    if (!this.checkTriggerEvents()) return this.refuse('trigger_events_check_fail');
    await this.options.checkBeforeHalvik?.();

    this.sendRadar(SurveyRadarName.Update);
    if (!this.checkHalvik()) return this.refuse('halvik_check_fail');
    this.sendRadar(SurveyRadarName.PassHalvik);

    // A dry run has passed the halvik check and sent both events by now, but stops before the last
    // hook and the show.
    if (this.options.dryRun) return this.refuse('dry_run');
    await this.options.checkBeforeShow?.();
  }

  /** A device that forgets its shows would ask at every start. */
  private canRemember(): boolean {
    const { ignoreLocalStorageDisable, storage = FeedbackStorage } = this.options;
    return ignoreLocalStorageDisable || new storage().checkLocalStorageEnabled();
  }

  private refuse(reason: RefusalReason): Promise<never> {
    return refuse(this.logger, this.id, reason);
  }
}
