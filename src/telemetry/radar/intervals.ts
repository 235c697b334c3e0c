import { isPlainObject, isString } from '@/foundation/guards';

export type Intervals = Record<string, number>;

/** Measures may also come as texts such as "name:5", alone, in a list or joined by commas. */
export function toIntervals(given: unknown, defaultValue: number): Intervals | undefined {
  if (isPlainObject(given)) return given as Intervals;
  const texts: unknown = isString(given) ? given.split(',') : given;
  if (!Array.isArray(texts)) return undefined;
  return Object.fromEntries(
    texts.map((text) => {
      const [name = '', value] = String(text).split(':');
      return [name, Number(value) || defaultValue];
    }),
  );
}

export function writeIntervals(intervals: object): string {
  return Object.entries(intervals)
    .map(([name, value]) => `${name}:${value}`)
    .join();
}
