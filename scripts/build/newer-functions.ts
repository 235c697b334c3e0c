import type { Rolldown } from 'vite';

/** What came after Chromium 87 and is not in `src/page/fills.ts`. In `...at(` the minifier has named something of ours so. */
const newerCalls =
  /(?<!\.\.)\.(?:at|findLastIndex|toSorted|toReversed|toSpliced|randomUUID|withResolvers)\(|\b(?:structuredClone|(?:Object|Map)\.groupBy|Array\.fromAsync|AbortSignal\.(?:abort|any|timeout)|URL\.(?:canParse|parse))\(/g;

/** The type check keeps such calls out of our code; those of a library would fail only on somebody's old phone. */
export function findNewerFunctions(output: Rolldown.RolldownOutput['output']): string[] {
  return output.flatMap((file) => {
    const calls = file.type === 'chunk' ? new Set(file.code.match(newerCalls)) : [];
    return [...calls].map((call) => `${file.fileName} calls ${call}…), which the oldest web view lacks`);
  });
}
