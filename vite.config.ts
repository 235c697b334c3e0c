import { defineConfig } from 'vite';
import { buildCalendar, getFirstLines } from './scripts/build/build-calendar.ts';
import { inlineScripts } from './scripts/build/inline-scripts.ts';
import { pageChunks, pageFileNames } from './scripts/build/page-chunks.ts';
import { oldestBrowser, refuseNewerSyntax, shortOutput } from './scripts/build/targets.ts';

/** Everything is one build: the page's bundles, the document around them, and the server of the stand-in. */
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
    ],
  },
  // The GraphQL client leaves out what it would tell its developers.
  define: { 'globalThis.__DEV__': 'false' },
  plugins: [inlineScripts()],
  worker: {
    format: 'es',
    rolldownOptions: { transform: shortOutput, output: { entryFileNames: 'js/[name].[hash].js' } },
  },
  environments: {
    client: {
      build: {
        outDir: 'dist/bundles/calendar-superapp',
        emptyOutDir: true,
        target: oldestBrowser,
        modulePreload: { polyfill: false },
        reportCompressedSize: false,
        rolldownOptions: {
          input: { offline: 'src/offline/load-offline-backend.ts', app: 'src/page/entry.ts' },
          preserveEntrySignatures: 'exports-only',
          transform: shortOutput,
          onLog: refuseNewerSyntax,
          output: { ...pageFileNames, banner: getFirstLines, codeSplitting: { groups: pageChunks } },
        },
      },
    },
    document: {
      consumer: 'server',
      resolve: { noExternal: true },
      build: {
        ssr: true,
        outDir: 'dist/server',
        copyPublicDir: false,
        cssMinify: true,
        rolldownOptions: {
          input: { document: 'src/page/templates/index.ts' },
          output: { entryFileNames: '[name].mjs' },
        },
      },
    },
  },
  builder: { buildApp: buildCalendar },
});
