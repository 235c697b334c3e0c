import { defineConfig } from 'vitest/config';
import { inlineScripts } from './scripts/build/inline-scripts.ts';
import { preloadTestImports } from './scripts/build/preload-test-imports.ts';
import { PATIENCE_MS } from './tests/support/patience.ts';

/** Newer versions of Node have a web storage, which would stand in the way of the one of a test's document. */
const withoutStorage = '--no-experimental-webstorage';

const shared = {
  execArgv: process.allowedNodeEnvironmentFlags.has(withoutStorage) ? [withoutStorage] : [],
  setupFiles: ['./tests/unit-setup.ts'],
  restoreMocks: true,
  testTimeout: 60_000,
  hookTimeout: 30_000,
  expect: { poll: { timeout: PATIENCE_MS } },
};
/** The GraphQL client recommends its browser tools after ten seconds, when the document of a test may be gone. */
const isRecommendation = ({ message, stack = '' }: { message: string; stack?: string }) =>
  message === 'window is not defined' && stack.includes('@apollo/client');

// `npm test` adds up the results of all runners from files like this one.
const reportFile = process.env.TEST_REPORT;

export default defineConfig({
  resolve: { tsconfigPaths: true },
  plugins: [inlineScripts(), preloadTestImports()],
  test: {
    reporters: reportFile ? ['default', ['json', { outputFile: reportFile }]] : ['default'],
    onUnhandledError: (error) => !isRecommendation(error),
    projects: [
      {
        extends: true,
        test: {
          ...shared,
          name: 'node',
          setupFiles: ['./tests/node-setup.ts', ...shared.setupFiles],
          environment: 'node',
          include: ['{src,host,scripts}/**/*.test.ts'],
        },
      },
      {
        extends: true,
        test: {
          ...shared,
          name: 'dom',
          setupFiles: [...shared.setupFiles, './tests/dom-setup.ts'],
          environment: 'jsdom',
          include: ['{src,host}/**/*.test.tsx'],
        },
      },
    ],
  },
});
