import { resolve } from 'node:path';
import type { Plugin } from 'vite';

/** Modules that libraries ask for on the road to the first view, and the smaller ones of ours that they get. */
const replacements: [library: string, request: RegExp, file: string][] = [
  ['@apollo/client', /^graphql$/, 'src/page/light-libraries/graphql.ts'],
  ['@apollo/client', /^graphql-tag$/, 'src/client/graphql/light-gql.ts'],
  ['@apollo/client', /^\.\/LocalState\.js$/, 'src/page/light-libraries/local-state.ts'],
  ['@apollo/client', /\/link\/http\/index\.js$/, 'src/page/light-libraries/http-link.ts'],
  ['@apollo/client', /^\.\.\/parser\/index\.js$/, 'src/page/light-libraries/document-type.ts'],
  ['@apollo/client', /^\.\/mask(?:Fragment|Operation)\.js$/, 'src/page/light-libraries/unasked.ts'],
  ['axios', /^\.\/fetch\.js$/, 'src/page/light-libraries/fetch-adapter.ts'],
  ['axios', /\/(?:HttpStatusCode|CancelToken|formDataToJSON)\.js$/, 'src/page/light-libraries/unasked.ts'],
  ['date-fns', /\/defaultLocale\.js$/, 'src/page/light-libraries/date-locale.ts'],
  [
    'date-fns',
    /\/ru\/_lib\/(?:formatDistance|formatRelative|match)\.js$/,
    'src/page/light-libraries/date-words.ts',
  ],
];

export function slimLibraries(): Plugin {
  return {
    name: 'calendar:slim-libraries',
    apply: 'build',
    // Before the bundler finds the library's own.
    enforce: 'pre',
    applyToEnvironment: ({ config }) => config.consumer === 'client',
    resolveId: {
      filter: { id: replacements.map(([, request]) => request) },
      handler(request, importer) {
        const replacement = replacements.find(
          ([library, pattern]) => importer?.includes(`/node_modules/${library}/`) && pattern.test(request),
        );
        return replacement && resolve(replacement[2]);
      },
    },
    // The router's links and forms, which nobody of ours uses, would stay for the sake of their names.
    transform: {
      filter: { id: /\/react-router\/dist\/production\/[^/]+\.mjs$/ },
      handler: (code) => ({
        code: code
          .replace(/^\w+\.displayName = .*$/gm, '')
          .replace(/^(var \w+ = )(React\d*\.forwardRef\()/gm, '$1/* @__PURE__ */ $2'),
        map: null,
      }),
    },
  };
}

/** For the inline scripts. The vitals leave a listener behind for every tap, which keeps the tap's timings alive. */
export function mendWebVitals(): Plugin {
  return {
    name: 'calendar:mend-web-vitals',
    transform: {
      filter: { id: /web-vitals\/dist\/web-vitals\.js$/ },
      handler(code) {
        const mended = code.replace(
          /\((\w)=(\w)\((\w)\),\w\(\3\)\),\1\}/,
          `($1 = $2(() => { document.removeEventListener("visibilitychange", $3); $3(); }),
            document.addEventListener("visibilitychange", $3, { once: true })), $1}`,
        );
        // A newer version must not lose the mend in silence.
        if (mended === code)
          throw new Error('The web vitals end their listening in another way: see slim-libraries.ts');
        return mended;
      },
    },
  };
}
