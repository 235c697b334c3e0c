import { basename, dirname, extname } from 'node:path';
import type { Rolldown } from 'vite';
import { LISTS } from './split-lists.ts';

type Options = Rolldown.OutputOptions;
type Group = NonNullable<Exclude<Options['codeSplitting'], boolean | undefined>['groups']>[number];

/** Entries of the lists are made of these. In a screen's bundle, it and the lists would each wait for the other. */
const VOCABULARY = /src\/config\/vocabulary\//;

function library(names: string): RegExp {
  return new RegExp(`[\\\\/]node_modules[\\\\/](?:${names})[\\\\/]`);
}

/** What the start needs, in the order in which the document loads it: few files, each changing at its own pace. */
export const initialBundles = [
  'runtime-app',
  'mail-env',
  'offline',
  'vendor-react',
  'vendor-scheduler',
  'vendor-react-dom',
  'vendor-react-client',
  'app',
];

/**
 * The bundle for each module on a much used road. Left to itself the bundler makes a file of every set of
 * modules that other screens share with that road, dozens of them; a trial build fills this in for the real one.
 */
export const gatheredModules = new Map<string, string>();

// `$initial` keeps out the modules of the same folders that only a screen loaded later uses.
export const pageChunks: Group[] = [
  { name: 'vendor-react', test: library('react'), priority: 80 },
  { name: 'vendor-scheduler', test: library('scheduler'), priority: 70 },
  {
    name: 'vendor-react-dom',
    test: /[\\/]react-dom[\\/](?:index|cjs[\\/]react-dom\.\w+)\.js$/,
    priority: 60,
  },
  { name: 'vendor-react-client', test: library('react-dom'), tags: ['$initial'], priority: 50 },
  {
    name: 'mail-env',
    test: /[\\/]src[\\/](?:foundation|config|telemetry|page[\\/]framework)[\\/]|vite[\\/]preload-helper/,
    tags: ['$initial'],
    priority: 40,
  },
  {
    debugName: 'roads',
    name: (id) => gatheredModules.get(id),
    includeDependenciesRecursively: false,
    priority: 10,
  },
  // What is left of the lists, instead of a file for each entry. Not in the trial, where that would hide who needs what.
  {
    debugName: 'lists',
    name: (id) => (gatheredModules.size > 0 && (LISTS.test(id) || VOCABULARY.test(id)) ? 'lists' : null),
    includeDependenciesRecursively: false,
    priority: 5,
  },
];

export const pageFileNames: Pick<Options, 'entryFileNames' | 'chunkFileNames' | 'assetFileNames'> = {
  entryFileNames: 'js/[name].[hash].js',
  chunkFileNames: (chunk) => `js/${getChunkName(chunk)}.[hash].js`,
  assetFileNames: ({ names }) =>
    names.some((name) => name.endsWith('.css'))
      ? 'css/[name].[hash][extname]'
      : 'static/media/[name].[hash][extname]',
};

export function getChunkName(
  chunk: Pick<Rolldown.PreRenderedChunk, 'name' | 'isDynamicEntry' | 'facadeModuleId'>,
): string {
  if (chunk.name === 'rolldown-runtime') return 'runtime-app';
  return chunk.isDynamicEntry && chunk.facadeModuleId ? getComponentName(chunk.facadeModuleId) : chunk.name;
}

/** The chunk of `wrap-agenda-page.tsx` is called WrapAgendaPage, as its component is. */
function getComponentName(file: string): string {
  const name = basename(file, extname(file));
  const words = (name === 'index' ? basename(dirname(file)) : name).split('-');
  return words.map((word) => word.charAt(0).toUpperCase() + word.slice(1)).join('');
}
