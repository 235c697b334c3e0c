import { resolve } from 'node:path';
import type { Plugin } from 'vite';
import { isDevelopment } from './targets.ts';

const lightGql = JSON.stringify(resolve('src/client/graphql/light-gql.ts'));
const withLightGraphql = (code: string) => code.replaceAll('from "graphql"', 'from "@0no-co/graphql.web"');

/** What libraries on the road to the first view bring along and we never call, by the ends of their files' paths. */
const cuts: [file: RegExp, cut: (code: string) => string][] = [
  // Requests go by XHR, the first of its adapters, which every web view has.
  [
    /axios\/lib\/adapters\/fetch\.js$/,
    () => 'export const getFetch = () => false; export const isFetchAdapter = () => false;',
  ],
  // Making a component and naming it count as side effects, which would keep all of the router's data half.
  [
    /react-router\/dist\/\w+\/chunk-\w+\.mjs$/,
    (code) =>
      code
        .replace(/^\w+\.displayName = .*$/gm, '')
        .replace(/= (React\d*\.(?:forwardRef|memo|createContext)\()/g, '= /* @__PURE__ */ $1')
        .replace('ENABLE_DEV_WARNINGS = true', `ENABLE_DEV_WARNINGS = ${isDevelopment}`),
  ],
  // The client only parses, walks and prints; the whole language comes with the offline backend.
  [/@apollo\/client\/.*\.js$/, withLightGraphql],
  [
    /graphql-tag\/lib\/index\.js$/,
    () => `export { gql, gql as default } from ${lightGql};
      export let resetCaches, disableFragmentWarnings, enableExperimentalFragmentVariables, disableExperimentalFragmentVariables;`,
  ],
  // Dates are written in Russian, and never as distances; none is read from words.
  [/date-fns\/_lib\/defaultLocale\.js$/, () => 'export { ru as defaultLocale } from "../locale/ru.js";'],
  [
    /date-fns\/locale\/ru\.js$/,
    (code) =>
      code
        .replace(/^ +(formatDistance|formatRelative|match): \1,$/gm, '')
        .replace(/^import \{ (formatDistance|formatRelative|match) \}.*$/gm, ''),
  ],
];

export function slimLibraries(): Plugin {
  return {
    name: 'calendar:slim-libraries',
    apply: 'build',
    applyToEnvironment: ({ name }) => name === 'client',
    transform: {
      filter: { id: cuts.map(([file]) => file) },
      handler: (code, id) => ({ code: cuts.find(([file]) => file.test(id))?.[1](code), map: null }),
    },
  };
}
