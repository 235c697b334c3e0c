import { tryOr } from '@/foundation/functions';
import { isArray, isObject, isPlainObject } from '@/foundation/guards';
import type { LoggerOptions, NamedLogger } from '../feedback-logger';
import type { SurveyStorageClass } from '../feedback-storage';
import type { FrameLoaderOptions } from '../frame/frame-options';
import type { QuarantineOptions } from '../rules/quarantine-props';
import type { SurveyConfig } from '../survey-config';
import type { EventsLogger } from '../triggers/events-logger';

export interface SurveyLoaderOptions {
  email?: string;
  /** Stands for a user without an e-mail. */
  clientId?: string;
  /** Every check runs, nothing is shown. */
  dryRun?: boolean;
  radar?: (name: string, params: Record<string, unknown>) => void;
  checkFeature?: (feature: string) => boolean;
  /** A checker fails by rejecting. */
  conditionCheckers?: Readonly<Record<string, (survey: SurveyConfig) => Promise<unknown>>>;
  eventsLogger?: EventsLogger;
  storage?: SurveyStorageClass;
  ignoreLocalStorageDisable?: boolean;
  frameLoaderOptions?: FrameLoaderOptions;
  updateAllSurveys?: () => void;
  /** Before the sampling; rejects with its reason. */
  checkBeforeHalvik?: () => Promise<void>;
  checkBeforeShow?: () => Promise<void>;
}

export interface FeedbackLoaderOptions {
  surveyLoaderOptions?: SurveyLoaderOptions;
  apiBaseUrl?: string;
  loggerOptions?: LoggerOptions;
  /** Every evaluation shows this survey, without any check. */
  forceShowSurveyId?: number;
  /** Its rejection ends the evaluation. */
  checkBeforeUpdate?: () => Promise<unknown>;
  quarantine?: QuarantineOptions;
  ignoreShowInOneDay?: boolean;
}

export function getUserId({ email, clientId }: SurveyLoaderOptions = {}): string {
  return email || clientId || '';
}

function isPlainData(value: unknown): value is object {
  return isPlainObject(value) || isArray(value);
}

/** Records and lists are copied; elements, functions and the event log stay the caller's own. */
export function copyOptions<Options>(options: Options, copies?: Map<object, object>): Options;
export function copyOptions(value: unknown, copies = new Map<object, object>()): unknown {
  if (!isPlainData(value)) return value;
  if (copies.has(value)) return copies.get(value);
  const copy = isArray(value) ? [] : {};
  copies.set(value, copy);
  for (const [name, member] of Object.entries(value)) Reflect.set(copy, name, copyOptions(member, copies));
  return copy;
}

/** Parameters without a JSON form cost the line, not the loader. */
export function logConstruction(logger: NamedLogger, params: object): void {
  // Neither the root element nor the event log, through which the whole local storage would be written out.
  const keepPlain = (_name: string, value: unknown) =>
    isObject(value) && !isPlainData(value) ? undefined : value;
  const text = tryOr(() => JSON.stringify(params, keepPlain), '');
  if (text) logger.info(`constructor with params: ${text}`);
}
