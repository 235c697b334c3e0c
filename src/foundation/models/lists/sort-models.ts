import { once } from 'es-toolkit';
import { type ListedModel, methodsOf } from '../model-core';

type CompareModels<M> = (first: M, second: M) => number;
/** An attribute, attributes with their descending flags, or a compare function. */
export type Comparator<M> = string | Record<string, boolean> | CompareModels<M>;

const getCollator = once(() => new Intl.Collator());

/** Gives the models in order; the given list stays as it is. */
export function sortModels<M extends ListedModel>(
  models: readonly M[],
  comparator: Comparator<M>,
  isReversed = false,
): M[] {
  if (typeof comparator === 'function') {
    const direction = isReversed ? -1 : 1;
    return [...models].sort((first, second) => direction * comparator(first, second));
  }
  const attributes = typeof comparator === 'string' ? { [comparator]: false } : comparator;
  const names = Object.keys(attributes);
  const directions = names.map((name) => (Boolean(attributes[name]) !== isReversed ? -1 : 1));

  // Each value is read once: a sort of n models compares far more often than n times.
  const rows = models.map((model) => {
    const { get } = methodsOf(model);
    return { model, values: names.map((name) => get.call(model, name)) };
  });
  rows.sort((first, second) => {
    for (let index = 0; index < directions.length; index++) {
      const order = compareValues(first.values[index], second.values[index]);
      if (order !== 0) return order * (directions[index] ?? 1);
    }
    return 0;
  });
  return rows.map((row) => row.model);
}

function compareValues(first: unknown, second: unknown): number {
  if (first === second) return 0;
  if (typeof first === 'string' && typeof second === 'string') return getCollator().compare(first, second);
  // Absent values compare as neither greater nor smaller, which would leave the whole list in disorder.
  const isFirstAbsent = first === null || first === undefined;
  const isSecondAbsent = second === null || second === undefined;
  if (isFirstAbsent || isSecondAbsent) return Number(isSecondAbsent) - Number(isFirstAbsent);
  if (first > second) return 1;
  return first < second ? -1 : 0;
}
