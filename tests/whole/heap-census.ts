import type { CDPSession } from '@playwright/test';

const objectGroup = 'heap-census';

/** Runs in the page. Notes the present generation for each object that has none, and sorts all by theirs. */
function sortByGeneration(this: object[]): string[][] {
  Object(window).heapCensus ??= { births: new WeakMap(), generations: 0 };
  const census: { births: WeakMap<object, number>; generations: number } = Object(window).heapCensus;
  const present = census.generations++;
  const generations = Array.from({ length: present + 1 }, (): string[] => []);
  for (const object of this) {
    const birth = census.births.get(object) ?? present;
    census.births.set(object, birth);
    // The browser keeps a few hundred timings by itself.
    if (birth === 0 || birth === present || object instanceof PerformanceEntry) continue;
    const hint = typeof object === 'function' ? String(object).slice(0, 60) : Object.keys(object).slice(0, 3);
    generations[birth]?.push(`${Object.prototype.toString.call(object)} ${hint}`);
  }
  return generations.slice(1, -1);
}

/**
 * Ends a generation of the page's objects: those made since the last census. Describes those that still live of each
 * earlier one, but for what was there before the first census.
 */
export async function takeCensus(devtools: CDPSession): Promise<string[][]> {
  const root = await devtools.send('Runtime.evaluate', { expression: 'Object.prototype', objectGroup });
  const { objects } = await devtools.send('Runtime.queryObjects', {
    prototypeObjectId: root.result.objectId ?? '',
    objectGroup,
  });
  const { result, exceptionDetails } = await devtools.send('Runtime.callFunctionOn', {
    objectId: objects.objectId,
    functionDeclaration: String(sortByGeneration),
    returnByValue: true,
  });
  await devtools.send('Runtime.releaseObjectGroup', { objectGroup });
  if (exceptionDetails) throw new Error(`The census has failed: ${result.description}`);
  return result.value;
}

/** Its notes weigh more than a megabyte. */
export async function forgetCensus(devtools: CDPSession): Promise<void> {
  await devtools.send('Runtime.evaluate', { expression: 'delete window.heapCensus' });
}
