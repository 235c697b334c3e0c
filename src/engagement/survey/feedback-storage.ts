import { tryOr } from '@/foundation/functions';
import { isNumber } from '@/foundation/guards';
import { safeJsonParse } from '@/foundation/plain-data';
import { MemoryStorage } from '@/foundation/web-storage';

export interface SurveyStorage {
  get: (name: string) => unknown;
  set: (name: string, value: unknown) => void;
  checkLocalStorageEnabled: () => boolean;
}

export type SurveyStorageClass = new (userId?: string, surveyId?: string | number) => SurveyStorage;

/** Stores are made anew for single checks; without local storage they must still find what the last one wrote. */
const pageMemory = new MemoryStorage();

function findLocalStorage(): Storage | undefined {
  // Where it is forbidden, the very look at it throws.
  return tryOr(() => window.localStorage, undefined) ?? undefined;
}

/** What one user has to do with one survey, as JSON in the local storage. Never fails. */
export class FeedbackStorage implements SurveyStorage {
  private readonly entries = findLocalStorage() ?? pageMemory;

  constructor(
    private readonly userId = '',
    private readonly surveyId: string | number = '',
  ) {}

  get(name: string): unknown {
    const text = tryOr(() => this.entries.getItem(this.getExpandedKey(name)), null);
    return text === null ? undefined : safeJsonParse(text, undefined);
  }

  set(name: string, value: unknown): void {
    tryOr(() => this.entries.setItem(this.getExpandedKey(name), JSON.stringify(value)), undefined);
  }

  checkLocalStorageEnabled(): boolean {
    return findLocalStorage() !== undefined;
  }

  getExpandedKey(name: string): string {
    return [this.surveyId, 'feedback', this.userId, name].filter((part) => part !== '').join(':');
  }
}

/** An entry of epoch milliseconds; anything else in its place counts as none. */
export function readTime(storage: SurveyStorage, name: string): number | undefined {
  const time = storage.get(name);
  return isNumber(time) ? time : undefined;
}
