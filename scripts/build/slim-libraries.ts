import { resolve } from 'node:path';
import type { Plugin } from 'vite';
import { isDevelopment } from './targets.ts';

type Cut = (code: string) => string;

/** A newer version of a library must not slip past a cut, or take half of one. */
function swap(text: string | RegExp, replacement: string): Cut {
  return (code) => {
    const changed = code.replace(text, replacement);
    if (changed === code) throw new Error(`A library no longer holds ${text}: see slim-libraries.ts`);
    return changed;
  };
}

const replaceBy =
  (code: string): Cut =>
  () =>
    code;

const lightGql = JSON.stringify(resolve('src/client/graphql/light-gql.ts'));

/** What libraries on the road to the first view bring along and we never call, by the ends of their files' paths. */
const cuts: [file: RegExp, ...cuts: Cut[]][] = [
  // Requests go by XHR, the first of its adapters, which every web view has, and are given up by a signal.
  [
    /axios\/lib\/adapters\/fetch\.js$/,
    replaceBy('export const getFetch = () => false; export const isFetchAdapter = () => false;'),
  ],
  [
    /axios\/lib\/axios\.js$/,
    swap(/^import (CancelToken|HttpStatusCode) from .*$/gm, 'const $1 = undefined;'),
  ],

  // The router's data half. Making a component and naming it count as side effects, which would keep all of it.
  [
    /react-router\/dist\/\w+\/chunk-\w+\.mjs$/,
    (code) => {
      if (!code.includes('function useNavigateStable(')) return code;
      return [
        swap(/^\w+\.(?:displayName|contextType) = .*$/gm, ''),
        swap(/= (React\d*\.(?:forwardRef|memo|createContext)\()/g, '= /* @__PURE__ */ $1'),
        swap(/^var RenderErrorBoundary = class [\s\S]*?^};$/m, 'var RenderErrorBoundary;'),
        swap('dataRouterState && (match.route.ErrorBoundary', 'false && (match.route.ErrorBoundary'),
        swap(/if \(dataRouterState\) (\{\s+error = )/, 'if (false) $1'),
        swap('isDataRoute ? useNavigateStable() : ', ''),
        ...(isDevelopment
          ? []
          : [
              swap('ENABLE_DEV_WARNINGS = true', 'ENABLE_DEV_WARNINGS = false'),
              swap(/^(\s+)(warning(?:Once)?\()/gm, '$1false && $2'),
            ]),
      ].reduce((text, cut) => cut(text), code);
    },
  ],

  // The GraphQL client only parses, walks and prints; the whole language comes with the offline backend.
  [/@apollo\/client\/.*\.js$/, (code) => code.replaceAll('from "graphql"', 'from "@0no-co/graphql.web"')],
  // The light walker calls a visitor that has only `leave`, as the client's for directives has, as a function.
  [
    /graphql\.web\/dist\/graphql\.web\.mjs$/,
    swap(/\.enter \|\| (\w+\[\w+\.kind\]) \|\|/, '.enter || typeof $1 === "function" && $1 ||'),
  ],
  [
    /graphql-tag\/lib\/index\.js$/,
    replaceBy(`export { gql, gql as default } from ${lightGql};
      export let resetCaches, disableFragmentWarnings, enableExperimentalFragmentVariables, disableExperimentalFragmentVariables;`),
  ],
  // No query has fields that the page itself answers, or that components are not to see. Each document would be searched
  // for them six times.
  [
    /@apollo\/client\/core\/LocalState\.js$/,
    replaceBy(`export class LocalState {
      constructor({ cache }) { this.cache = cache; }
      prepareContext(context) {
        return { ...context, cache: this.cache, getCacheKey: (object) => this.cache.identify(object) };
      }
    }`),
  ],
  [
    /@apollo\/client\/core\/QueryManager\.js$/,
    swap(/^import \{ maskFragment, maskOperation \} .*$/m, 'let maskFragment, maskOperation;'),
    swap('hasClientExports(document)', 'false'),
    swap('this.localState.shouldForceResolvers(document)', 'false'),
    swap('hasDirectives(["nonreactive"], document)', 'false'),
    swap('addNonReactiveToNamedFragments(document)', 'document'),
    swap('this.localState.clientQuery(document)', 'null'),
    swap(/removeDirectivesFromDocument\(\[[^\]]+\], document\)/, 'document'),
  ],
  // The calendar's server answers in one piece.
  [/@apollo\/client\/link\/http\/createHttpLink\.js$/, swap(/ctype !== null && .*\.test\(ctype\)/, 'false')],

  // Dates are written in Russian, and never as distances; none is read from words.
  [/date-fns\/_lib\/defaultLocale\.js$/, replaceBy('export { ru as defaultLocale } from "../locale/ru.js";')],
  [
    /date-fns\/locale\/ru\.js$/,
    swap(/^ +(formatDistance|formatRelative|match): \1,$/gm, ''),
    swap(/^import \{ (formatDistance|formatRelative|match) \}.*$/gm, ''),
  ],
];

export function slimLibraries(): Plugin {
  return {
    name: 'calendar:slim-libraries',
    apply: 'build',
    applyToEnvironment: ({ config }) => config.consumer === 'client',
    transform: {
      filter: { id: cuts.map(([file]) => file) },
      handler(code, id) {
        const steps = cuts.flatMap(([file, ...steps]) => (file.test(id) ? steps : []));
        return { code: steps.reduce((text, cut) => cut(text), code), map: null };
      },
    },
  };
}

/** For the inline scripts. The vitals leave a listener behind for every tap, which keeps the tap's timings alive. */
export function mendWebVitals(): Plugin {
  const endListening = swap(
    /\((\w)=(\w)\((\w)\),\w\(\3\)\),\1\}/,
    `($1 = $2(() => { document.removeEventListener("visibilitychange", $3); $3(); }),
      document.addEventListener("visibilitychange", $3, { once: true })), $1}`,
  );
  return {
    name: 'calendar:mend-web-vitals',
    transform: { filter: { id: /web-vitals\/dist\/web-vitals\.js$/ }, handler: endListening },
  };
}
