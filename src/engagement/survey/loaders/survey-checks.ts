/*
 * Holds the questions that decide whether one survey may be shown to one user: feature, delay,
 * conditions, pause, triggers and the daily draw. Each check logs its result and returns a
 * boolean, and leaves it to the caller to combine them. Several also write: the activation time,
 * the awaited trigger time and the day's draw go to a storage made for this user and survey, so
 * they outlast a page reload. Where a wait is still running, a timer calls updateAllSurveys at its
 * end.
 */
import { isBoolean, isNumber } from '@/foundation/guards';
import { feedbackLogger } from '../feedback-logger';
import { FeedbackStorage, readTime, type SurveyStorage } from '../feedback-storage';
import { isSampled } from '../rules/sampling';
import { getDayStart, isDateOlderThan } from '../rules/utc-days';
import { decideOnTriggers, getRemainingDelay } from '../rules/waiting';
import type { SurveyConfig } from '../survey-config';
import { copyOptions, getUserId, type SurveyLoaderOptions } from './loader-options';
import { describeOutcome, logCheck } from './log-check';
import { LongTimer } from './long-timer';

/** What one survey asks of the user and the device, each question by itself. */
export class SurveyChecks {
  readonly id: number;
  protected readonly logger = feedbackLogger.get('SurveyLoader');
  protected readonly options: SurveyLoaderOptions;
  protected readonly storage: SurveyStorage;
  /**
   * Kept apart from the trigger timer, since starting a LongTimer cancels the call it already
   * holds.
   */
  private readonly activeShowDelay = new LongTimer();
  private readonly activeTriggerTimer = new LongTimer();

  constructor(
    protected readonly survey: SurveyConfig,
    options: SurveyLoaderOptions,
  ) {
    this.id = survey.surveyId;
    this.options = copyOptions(options);
    // Needs the two lines above, as getUserId reads the copied options.
    this.storage = new (options.storage ?? FeedbackStorage)(this.getUserId(), this.id);
  }

  getUserId(): string {
    return getUserId(this.options);
  }

  /**
   * The survey id and the day are part of the text, so the input of the draw differs between
   * surveys and changes each UTC day.
   */
  getSaltedUser(today = getDayStart(Date.now())): string {
    return `${this.getUserId()}${this.id}${today}`;
  }

  checkFeature(): boolean {
    const { feature } = this.survey;
    const { checkFeature } = this.options;
    // Passes if the survey names no feature or the caller supplied no checker; a checker is asked
    // only when both exist.
    return this.concludeCheck(!feature || !checkFeature || checkFeature(feature), 'фичи (checkFeature)');
  }

  /**
   * The delay runs from the first call for this user and survey, whose time is stored, and not
   * from the page load. That first call is what starts it, so a survey refused before this check
   * has not begun to wait.
   */
  checkDelay(now = Date.now()): boolean {
    let activeFrom = readTime(this.storage, 'activeFrom');
    if (activeFrom === undefined) {
      activeFrom = now;
      this.storage.set('activeFrom', now);
    }
    // A missing delay counts as zero, and fractions of a millisecond are dropped.
    const delay = Math.trunc(this.survey.delay ?? 0);
    const remaining = getRemainingDelay(activeFrom, delay, now);
    if (remaining === undefined) return this.concludeCheck(true, 'задержки показа (checkDelay)');

    const { updateAllSurveys } = this.options;
    if (updateAllSurveys) {
      // Repeated evaluations restart the same timer with the remaining time, so one call at most
      // is pending.
      this.activeShowDelay.start(updateAllSurveys, remaining);
      this.logger.debug(`🪲Запущен таймер для задержки показа (checkDelay setTimeout) survey_id: ${this.id}`);
    }
    return this.conclude(
      false,
      `❌ Задержка показа есть и еще не прошла (время активации опроса: ${activeFrom} - задержка: ${delay}мс = ${remaining}) (checkDelay) survey_id: `,
    );
  }

  /**
   * Checkers run one after another in the configured order and stop at the first rejection. The
   * resolved value is ignored: a checker that resolves with false still passes.
   */
  async checkShowConditions(): Promise<boolean> {
    // Object.entries takes own properties only, so a condition named like an inherited method,
    // such as toString, counts as missing.
    const checkers = new Map(Object.entries(this.options.conditionCheckers ?? {}));
    const conditions = this.survey.conditions ?? [];
    // One unknown condition refuses the survey before any checker is called.
    const missing = conditions.filter((condition) => !checkers.has(condition));
    if (missing.length > 0) {
      this.logger.warn(`❌ Проверки с id ${missing.join(',')} не найдены для survey_id: ${this.id}`);
      return false;
    }
    for (const condition of conditions) {
      try {
        await checkers.get(condition)?.(this.survey);
      } catch (error) {
        return this.conclude(
          false,
          `❌ При проверке ${condition} произошла ошибка ${String(error)} survey_id: `,
        );
      }
    }
    return this.concludeCheck(true, 'условий показа (checkShowConditions)');
  }

  /** Whether so many days, or else the survey's own pause, have passed since its last show. */
  checkLastShow(days?: number, now = Date.now()): boolean {
    // The ?? operator keeps a zero: with showAfterDays 0 and repeatAfterDays 15 the pause is 0,
    // not 15.
    const pauseDays = days ?? this.survey.showAfterDays ?? this.survey.repeatAfterDays;
    // Stands before the stored show is read, so a survey without a pause is refused even if it was
    // never shown.
    if (!pauseDays) {
      return this.conclude(
        false,
        '❌ В конфиге нет ни showAfterDays, ни repeatAfterDays или они равны 0 (checkLastShow no delay) survey_id: ',
      );
    }
    const lastShow = readTime(this.storage, 'lastShow');
    if (lastShow === undefined) {
      return this.conclude(true, '✅ Опрос не показывался (checkLastShow no lastShow) survey_id: ');
    }
    const isOver = isDateOlderThan(lastShow, pauseDays, now);
    // With days given by the caller, this result is returned without a log line of its own.
    if (days === undefined) {
      this.logger.debug(
        `${describeOutcome(isOver)} проверка паузы (последний показ: ${lastShow}, дней: ${pauseDays}) (checkLastShow) survey_id: ${this.id}`,
      );
    }
    return isOver;
  }

  checkTriggerEvents(now = Date.now()): boolean {
    const stored = readTime(this.storage, 'triggerTimestamp');
    const dueTimes = this.getDueTimes(now);
    const { isDue, awaitedAt } = decideOnTriggers({ awaitedAt: stored, dueTimes }, now);
    if (isDue) {
      this.activeTriggerTimer.cancel();
      // The awaited time is used up once the survey is due. Without triggers to wait for, a time
      // left over from an earlier configuration is removed as well.
      if (stored !== undefined || !dueTimes) this.storage.set('triggerTimestamp', null);
    } else if (awaitedAt !== undefined) {
      // Has to be written before the timer is set, because setTriggerTimer reads the time back
      // from storage.
      this.storage.set('triggerTimestamp', awaitedAt);
      // A page that was loaded anew has the time, but no timer.
      if (awaitedAt !== stored || !this.activeTriggerTimer.isPending) this.setTriggerTimer(now);
    }
    return this.concludeCheck(isDue, 'по триггерам (checkTriggerEvents)');
  }

  /**
   * Does nothing without a stored time or without updateAllSurveys, since there would be nothing
   * to wait for or to call.
   */
  setTriggerTimer(now = Date.now()): void {
    const { updateAllSurveys } = this.options;
    const dueAt = readTime(this.storage, 'triggerTimestamp');
    if (!updateAllSurveys || dueAt === undefined) return;
    this.activeTriggerTimer.start(() => {
      // Cleared before the evaluation starts, so that checkTriggerEvents decides afresh from the
      // event log instead of from the time that has just passed.
      this.storage.set('triggerTimestamp', null);
      updateAllSurveys();
    }, dueAt - now);
  }

  /** The day's draw. It is made once: a share that grows during the day lets nobody in before the next. */
  checkHalvik(now = Date.now()): boolean {
    const today = getDayStart(now);
    // A state stored on another day is ignored.
    const drawn = this.storage.get('lastCheck') === today ? this.storage.get('lastCheckState') : undefined;
    // A stored state that is not a boolean leads to a new draw.
    if (isBoolean(drawn)) return this.concludeCheck(drawn, 'permille, уже сделанная сегодня (checkHalvik)');

    const isPassed = isSampled(this.getSaltedUser(today), this.survey.permille);
    // Stored for a failed draw too, so a refusal holds until the next UTC day however often the
    // survey is evaluated.
    this.storage.set('lastCheck', today);
    this.storage.set('lastCheckState', isPassed);
    return this.concludeCheck(isPassed, 'permille (checkHalvik)');
  }

  private getDueTimes(now: number): number[] | undefined {
    const { triggerEvents } = this.survey;
    const { eventsLogger } = this.options;
    // Undefined means that no trigger has to be awaited, and the check passes. An empty list means
    // that triggers are required but none counts at present, for instance because each has
    // expired, and the check fails.
    if (!triggerEvents?.length || !eventsLogger) return undefined;
    return triggerEvents
      .map((event) => eventsLogger.getEventTriggerTimesWithDelay(event, now))
      .filter(isNumber);
  }

  private concludeCheck(isPassed: boolean, check: string): boolean {
    return this.conclude(isPassed, `${describeOutcome(isPassed)} проверка ${check} survey_id: `);
  }

  /**
   * Gives the result back after logging it, so a check can end with this call.
   */
  private conclude(isPassed: boolean, line: string): boolean {
    return logCheck(this.logger, this.id, isPassed, line);
  }
}
