/*
 * Decides whether a survey must hold back because of earlier shows and answers, its own or those
 * of other surveys. The show check reads the owner's loaders, first for the common quarantine and
 * then for the daily limit; the answer check reads storage first and asks the service only if
 * storage does not already forbid the survey. Pause settings are computed once per survey, while
 * check results stay in two maps until `forgetResults` is called. The two `checkSurveyBefore...`
 * methods turn a negative result into a refusal.
 */
import { feedbackLogger } from '../feedback-logger';
import { FeedbackStorage } from '../feedback-storage';
import { isAnswerPauseOver, type LastAnswers, parseLastAnswers } from '../rules/last-answers';
import { computeQuarantineProps, type QuarantineProps } from '../rules/quarantine-props';
import type { SurveyService } from '../service/survey-service';
import type { SurveyConfig } from '../survey-config';
import { type FeedbackLoaderOptions, getUserId } from './loader-options';
import { describeOutcome, logCheck } from './log-check';
import { refuse } from './refusals';
import type { SurveyChecks } from './survey-checks';
import { SurveyRadarName } from './survey-radar-name';

interface QuarantineOwner {
  readonly surveys: readonly SurveyConfig[];
  readonly options: FeedbackLoaderOptions;
  readonly surveyLoaders: readonly SurveyChecks[];
  readonly surveyService: SurveyService;
  sendRadar: (name: SurveyRadarName) => void;
}

interface QuarantineRecord extends QuarantineProps {
  surveysByQuarantineIdsWithCurrentFilter: readonly SurveyChecks[];
}

const logger = feedbackLogger.get('FeedbackLoader');

/** The pauses that surveys keep towards each other: after a show, after an answer, and one survey a day. */
export class SurveyQuarantine {
  /**
   * Filled on the first request for a survey and not emptied by `forgetResults`, so the owner's
   * surveys, loaders and options must be in place by then.
   */
  private readonly quarantinePropsSet = new Map<number, QuarantineRecord>();
  private readonly lastShowCheck = new Map<number, boolean>();
  private readonly lastAnswerCheck = new Map<number, boolean>();

  constructor(private readonly owner: QuarantineOwner) {}

  forgetResults(): void {
    this.lastShowCheck.clear();
    this.lastAnswerCheck.clear();
  }

  getQuarantineProps(survey: SurveyConfig): QuarantineRecord {
    const known = this.quarantinePropsSet.get(survey.surveyId);
    if (known) return known;
    const { surveys, surveyLoaders, options } = this.owner;
    const surveyIds = surveys.map(({ surveyId }) => surveyId);
    const props = computeQuarantineProps(survey, surveyIds, options.quarantine);
    // The survey's own loader is among the companions if the owner has it, because
    // `quarantineIdsWithCurrent` includes the current id.
    const companions = surveyLoaders.filter(({ id }) => props.quarantineIdsWithCurrent.includes(id));
    const record = { ...props, surveysByQuarantineIdsWithCurrentFilter: companions };
    this.quarantinePropsSet.set(survey.surveyId, record);
    return record;
  }

  async checkSurveyBeforeHalvik(survey: SurveyConfig): Promise<void> {
    if (!this.checkLastShow(survey))
      await refuse(logger, survey.surveyId, 'last_show_check_before_halvik_fail');
  }

  async checkSurveyBeforeShow(survey: SurveyConfig): Promise<void> {
    // The answer pause comes first; the daily limit is then checked directly, because
    // `checkLastShow` could return a remembered pass from before the wait.
    if (!(await this.checkLastAnswer(survey)))
      await refuse(logger, survey.surveyId, 'last_answer_check_fail');
    // A form is a web view of its own, and may have shown the survey while the service was being asked here.
    if (!this.owner.options.ignoreShowInOneDay && !this.checkTodayShow(survey.surveyId))
      await refuse(logger, survey.surveyId, 'last_show_check_before_halvik_fail');
  }

  checkLastShow(survey: SurveyConfig): boolean {
    const props = this.getQuarantineProps(survey);
    const { surveyId } = props;
    // Only a remembered pass is reused. A remembered failure is falsy like a missing entry, so the
    // check runs again.
    if (this.lastShowCheck.get(surveyId)) return true;
    // This stands before the `ignoreShowInOneDay` branch, so that option does not let through a
    // survey without a pause.
    if (props.noDelay) {
      const line = '❌ Не указана задержка показа или она равна 0 (checkLastShow no delay) survey_id: ';
      return logCheck(logger, surveyId, false, line);
    }
    if (this.owner.options.ignoreShowInOneDay) {
      const line =
        '✅ Можно показывать сколько угодно опросов в день (checkLastShow ignoreShowInOneDay) survey_id: ';
      return logCheck(logger, surveyId, true, line);
    }
    // If the common quarantine fails, the daily check is neither run nor logged.
    const isPassed = this.checkCommonShow(props) && this.checkTodayShow(surveyId);
    this.lastShowCheck.set(surveyId, isPassed);
    return isPassed;
  }

  async checkLastAnswer(survey: SurveyConfig): Promise<boolean> {
    const props = this.getQuarantineProps(survey);
    const { surveyId } = props;
    if (this.lastAnswerCheck.get(surveyId)) return true;
    // Passes are logged at debug level and failures at info level, so a refusal stands out in the
    // log.
    const conclude = (isPassed: boolean, remark = '') => {
      const line = `${describeOutcome(isPassed)} проверка на задержку между ответами (checkLastAnswer) survey_id: `;
      logger[isPassed ? 'debug' : 'info'](`${line}${surveyId}${remark}`);
      return isPassed;
    };
    if (props.noDelay) {
      this.lastAnswerCheck.set(surveyId, false);
      return conclude(false);
    }
    const answers = await this.findLastAnswers(props);
    // Without an answer from the service the pause cannot be shown to be over, so the survey is
    // held back. Nothing is remembered, and the next call asks again.
    if (!answers) return conclude(false, '. Ошибка запроса!');
    const isPassed = isAnswerPauseOver(answers, props, Date.now());
    this.lastAnswerCheck.set(surveyId, isPassed);
    return conclude(isPassed);
  }

  private checkCommonShow(props: QuarantineRecord): boolean {
    // A survey with its own pauses ignores the group here; `SurveyLoader.passChecks` checks its
    // own last show instead.
    if (props.excludeFromCommonQuarantine) return true;
    // Companions are asked with this survey's pause, not their own: if `showAfter` is 30, each one
    // is tested against 30.
    const blocker = props.surveysByQuarantineIdsWithCurrentFilter.find(
      (loader) => !loader.checkLastShow(props.showAfter),
    );
    const cause = blocker ? ` из-за ${blocker.id} опроса` : '';
    const line = `${describeOutcome(!blocker)} проверка общего карантина${cause} (checkLastShow) survey_id: `;
    return logCheck(logger, props.surveyId, !blocker, line);
  }

  private checkTodayShow(surveyId: number): boolean {
    // The search covers all loaders of the owner, not just the companions, so a show of an
    // unrelated survey blocks this one as well.
    const shown = this.owner.surveyLoaders.find((loader) => !loader.checkLastShow(1));
    const cause = shown ? `. Сегодня показывался ${shown.id} опрос` : '';
    const line = `${describeOutcome(!shown)} проверка на не показ второго опроса за день${cause} (checkTodayShow) survey_id: `;
    return logCheck(logger, surveyId, !shown, line);
  }

  /** Stored answers can only forbid: since then the user may have answered on another device. */
  private async findLastAnswers(props: QuarantineProps): Promise<LastAnswers | null> {
    const { surveyLoaderOptions: options = {} } = this.owner.options;
    const storage = new (options.storage ?? FeedbackStorage)(getUserId(options), props.surveyIds.join(':'));
    const stored = parseLastAnswers(storage.get('lastVotedDate'));
    // Returning here spares both the request and its radar event: with `repeatAfter` at 30 and a
    // stored answer from yesterday, the service could not change the outcome.
    if (stored && !isAnswerPauseOver(stored, props, Date.now())) return stored;

    this.owner.sendRadar(SurveyRadarName.ApiFetchLastVotedDateGroup);
    const answers = await this.owner.surveyService.fetchLastVotedDateForGroup({
      survey_ids: props.allIds,
      email: options.email,
      client_id: options.clientId,
    });
    // Written as text because `parseLastAnswers` accepts only a string. A failed request writes
    // nothing, so the earlier entry stays.
    if (answers) storage.set('lastVotedDate', JSON.stringify(answers));
    return answers;
  }
}
