import type { Plugin } from 'vite';
import { getChunkName, initialBundles } from './page-chunks.ts';
import { isDevelopment } from './targets.ts';

/** Tells the engine that most functions of a script run at once. Counts only before its first word of code. */
export const HINT = '//# allFunctionsCalledOnLoad\n';

/**
 * Much of the first bundles runs before the first events show. An engine that knows the hint compiles all their
 * functions on another thread while they arrive, instead of stopping the page at the first call of each.
 */
export function compileAhead(): Plugin {
  return {
    name: 'compile-ahead',
    // One more line would put the source maps out of step.
    apply: () => !isDevelopment,
    generateBundle: {
      // After the bundler has put its own lines in front.
      order: 'post',
      handler(_options, files) {
        for (const file of Object.values(files)) {
          if (
            file.type === 'chunk' &&
            [...initialBundles, 'first-view', 'first-view-libraries'].includes(getChunkName(file))
          )
            file.code = HINT + file.code;
        }
      },
    },
  };
}
