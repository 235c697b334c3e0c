import type { NamedLogger } from '../feedback-logger';
import { FeedbackStorage, readTime, type SurveyStorage, type SurveyStorageClass } from '../feedback-storage';
import { getTriggerDueTime } from '../rules/waiting';
import type { TriggerEvent } from '../survey-config';

/** Remembers when the user last did each of the things that a survey may ask about. */
export class EventsLogger {
  private readonly storage: SurveyStorage;
  private timerId: ReturnType<typeof setTimeout> | undefined;
  private triggerCallback: (() => void) | undefined;
  private logger: NamedLogger | undefined;

  constructor(
    userId = '',
    private readonly throttlingMilliseconds = 1000,
    StorageClass: SurveyStorageClass = FeedbackStorage,
  ) {
    // The user stands first in these keys, where other entries have their survey.
    this.storage = new StorageClass('EventsLogger', userId);
  }

  setTriggerCallback(callback: () => void): void {
    this.triggerCallback = callback;
  }

  setLogger(logger: NamedLogger): void {
    this.logger = logger;
  }

  /** A burst of triggers leads to one call of the callback. */
  push(type: string): void {
    this.logger?.info(`push trigger: ${type}`);
    this.storage.set(type, Date.now());
    if (this.timerId !== undefined || !this.triggerCallback) return;
    this.timerId = setTimeout(() => {
      this.timerId = undefined;
      this.triggerCallback?.();
    }, this.throttlingMilliseconds);
  }

  /** When the trigger's delay ends; nothing for one that never fired or has expired. */
  getEventTriggerTimesWithDelay(event: TriggerEvent, now = Date.now()): number | undefined {
    const firedAt = readTime(this.storage, event.type);
    return firedAt === undefined ? undefined : getTriggerDueTime(firedAt, event, now);
  }
}
