import { isBoolean, isNumber, isString, listOf, matchesShape } from '@/foundation/guards';

/** All times are milliseconds. */
export interface TriggerEvent {
  type: string;
  /** What must pass after the trigger fired. */
  minDelay?: number | null;
  /** From then on the trigger no longer counts. */
  expireTime?: number | null;
}

export interface SurveyConfig {
  surveyId: number;
  /** A feature that must be on. */
  feature?: string | null;
  /** Milliseconds from the first evaluation on this device to the first possible show. */
  delay?: number | null;
  /** How many users in a thousand are asked each day. */
  permille?: number | null;
  showAfterDays?: number | null;
  repeatAfterDays?: number | null;
  /** Ids of condition checkers, which must all succeed. */
  conditions?: readonly string[] | null;
  /** The survey waits for one of these. */
  triggerEvents?: readonly TriggerEvent[] | null;
  internal?: boolean | null;
}

type Test = (value: unknown) => boolean;

function optional(test: Test): Test {
  return (value) => value === undefined || value === null || test(value);
}

function isTriggerEvent(value: unknown): boolean {
  return matchesShape(value, {
    type: isString,
    minDelay: optional(isNumber),
    expireTime: optional(isNumber),
  });
}

/** One field that cannot be read refuses the whole survey: without that limit it would come too often. */
export function isSurveyConfig(value: unknown): value is SurveyConfig {
  return matchesShape(value, {
    surveyId: isNumber,
    feature: optional(isString),
    delay: optional(isNumber),
    permille: optional(isNumber),
    showAfterDays: optional(isNumber),
    repeatAfterDays: optional(isNumber),
    conditions: optional(listOf(isString)),
    triggerEvents: optional(listOf(isTriggerEvent)),
    internal: optional(isBoolean),
  });
}
