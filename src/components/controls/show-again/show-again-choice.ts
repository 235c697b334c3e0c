/*
 * Remembers for each key whether its question was switched off. Only that is stored: switching it
 * on again removes the entry, so a missing entry means the question is shown.
 */
import { getKeyValueStorage } from '@/storage/key-value';

const getKey = (uniqueKey: string) => `do-not-show-again-${uniqueKey}`;

export async function setDoNotShowAgain(uniqueKey: string, isHidden: boolean): Promise<void> {
  const storage = await getKeyValueStorage();
  await (isHidden ? storage.setItem(getKey(uniqueKey), 'true') : storage.removeItem(getKey(uniqueKey)));
}

/** An opener asks this first. */
export async function shouldShowAgain(uniqueKey: string): Promise<boolean> {
  const storage = await getKeyValueStorage();
  return !(await storage.getItem(getKey(uniqueKey)));
}
