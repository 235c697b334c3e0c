import { createHash } from 'node:crypto';
import { relative } from 'node:path';
import type { Rolldown } from 'vite';

/** The oldest web view that the calendar supports, for scripts and styles. */
export const oldestBrowser = 'chrome87';

/** Without these every class with a field brings helpers of its own. */
export const shortOutput = { assumptions: { setPublicClassFields: true, noDocumentAll: true } };

/** On a slow machine the bundler would tell at length which of its plugins took the time. */
export const withoutTimings: Rolldown.ChecksOptions = { bundlerTimings: false };

/** The bundler only warns of syntax that it cannot turn into older one, and the page would not start with it. */
export const refuseNewerSyntax: Rolldown.InputOptions['onLog'] = (level, log, handle) => {
  // "use client" at the head of a library means something only to servers that draw.
  if (log.code === 'MODULE_LEVEL_DIRECTIVE') return;
  if (log.code !== 'TOLERATED_TRANSFORM') handle(level, log);
  // A quoted export name is gone from the output, where exports have short names.
  else if (!/namespace identifier/.test(log.message)) throw new Error(log.message);
};

/** `npm run dev`: readable code with source maps, and the warnings of React and of the GraphQL client. */
export const isDevelopment = process.env.NODE_ENV === 'development';

/** The classes of one file end alike, which packs well; their own names stay, to be read in an inspector. */
export function shortenClassName(name: string, file: string): string {
  return `${name}-${createHash('sha1').update(relative('.', file)).digest('base64url').slice(0, 5)}`;
}
