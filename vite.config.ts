import { defineConfig, type EnvironmentOptions } from 'vite';
import { buildCalendar, getFirstLines } from './scripts/build/build-calendar.ts';
import { forTheWeb, getServerEnvironment } from './scripts/build/build-page-server.ts';
import { compileAhead } from './scripts/build/compile-ahead.ts';
import { inlineScripts } from './scripts/build/inline-scripts.ts';
import { loadBundles } from './scripts/build/load-bundles.ts';
import { pageChunks, pageFileNames } from './scripts/build/page-chunks.ts';
import { slimLibraries } from './scripts/build/slim-libraries.ts';
import { splitLists } from './scripts/build/split-lists.ts';
import {
  isDevelopment,
  oldestBrowser,
  refuseNewerSyntax,
  shortenClassName,
  shortOutput,
  withoutTimings,
} from './scripts/build/targets.ts';

function getPageEnvironment(outDir: string, app: string): EnvironmentOptions {
  return {
    consumer: 'client',
    build: {
      outDir,
      emptyOutDir: true,
      target: oldestBrowser,
      minify: !isDevelopment,
      sourcemap: isDevelopment,
      // Sizes are judged after packing, by the report.
      chunkSizeWarningLimit: 1000,
      // The lists of what to fetch ahead would weigh on the first view; the roads are one bundle each anyway.
      modulePreload: false,
      reportCompressedSize: false,
      rolldownOptions: {
        input: { offline: 'src/offline/load-offline-backend.ts', app },
        preserveEntrySignatures: 'allow-extension',
        transform: shortOutput,
        // A name that bundles hand to each other is longer than most of the texts behind it.
        optimization: { inlineConst: true },
        onLog: refuseNewerSyntax,
        output: { ...pageFileNames, banner: getFirstLines, codeSplitting: { groups: pageChunks } },
      },
    },
  };
}

/** Everything is one build: the packaged page, the page server with its own bundles, and the server of the stand-in. */
export default defineConfig({
  // Bundles find each other beside themselves, wherever the document says that they lie.
  base: './',
  publicDir: 'src/page/public',
  resolve: {
    tsconfigPaths: true,
    alias: [
      // Its older build asks for its libraries in a way that brings each of them in whole.
      { find: /^apollo-link-rest$/, replacement: 'apollo-link-rest/index.js' },
      // The same library wants one function of it, which we have: three quarters of that chunk less.
      { find: /^qs$/, replacement: '/src/foundation/request/query-string.ts' },
      // The package gives everybody its build for developers, with warnings for them.
      { find: /^react-router$/, replacement: '/node_modules/react-router/dist/production/index.mjs' },
    ],
  },
  // Whether the GraphQL client keeps what it would tell its developers.
  define: { 'globalThis.__DEV__': String(isDevelopment) },
  css: {
    modules: { generateScopedName: isDevelopment ? '[name]__[local]_[hash:base64:3]' : shortenClassName },
  },
  // The page server has React's production build in either case, which lacks what development JSX calls.
  oxc: { jsx: { development: false } },
  build: { rolldownOptions: { checks: withoutTimings } },
  plugins: [inlineScripts(), slimLibraries(), splitLists(), loadBundles(), compileAhead()],
  worker: {
    format: 'es',
    rolldownOptions: {
      checks: withoutTimings,
      transform: shortOutput,
      output: { entryFileNames: 'js/[name].[hash].js' },
    },
  },
  environments: {
    client: getPageEnvironment('dist/bundles/calendar-superapp', 'src/page/entry.ts'),
    document: getServerEnvironment('package'),
    web: {
      ...getPageEnvironment('dist/bundles/chronel/ru_RU/static', 'src/page/web-entry.ts'),
      define: forTheWeb,
    },
    pageServer: getServerEnvironment('engine'),
  },
  // One reading of this file for all builds: what the trial build finds out must reach the next.
  builder: { buildApp: buildCalendar, sharedConfigBuild: true },
});
