import { gzipSync } from 'node:zlib';
import type { Rolldown } from 'vite';
import { getChunkName, initialBundles } from './page-chunks.ts';
import { getPageFiles } from './page-files.ts';

/** What `npm run build` prints and `npm run check` judges. */
export interface BuildReport {
  sizes: { name: string; gzipped: number; limit: number }[];
  firstViewFiles: string[];
  /** What the form of a new event loads beyond them. */
  formFiles: string[];
  problems: string[];
}

const kilobyte = 1000;
const documentLimit = 60 * kilobyte;
const initialBundlesLimit = 90 * kilobyte;
const firstViewLimit = 335 * kilobyte;
const formLimit = 90 * kilobyte;

/** What a start loads on demand on its way to the agenda's events. A browser test holds that the list is whole. */
export const firstViewChunks = ['CalendarRoot', 'TouchApp', 'WrapAgendaPage'];

/** The same for the form of a new event, while no flag adds to it. */
export const formChunks = ['CreateEventPage'];

/** Folders of our own that may be in the first load, and libraries that may not. */
const startFolders = /[\\/]src[\\/](?:foundation|config(?![\\/]constants\b)|telemetry|page)[\\/]/;
const offlineStub = /[\\/]src[\\/]offline[\\/]load-offline-backend\.ts$/;
const lateLibraries = /[\\/]node_modules[\\/](?:axios|@apollo|graphql|react-router|date-fns|rrule)[\\/]/;

export function getBuildReport(document: string, output: Rolldown.RolldownOutput['output']): BuildReport {
  const { initial, scripts, styles, chunkScripts, chunkStyles } = getPageFiles(output, firstViewChunks);
  const firstViewFiles = [...scripts, ...styles, ...chunkScripts, ...chunkStyles];
  const form = getPageFiles(output, formChunks);
  const formFiles = [...form.chunkScripts, ...form.chunkStyles].filter(
    (file) => !firstViewFiles.includes(file),
  );
  const weigh = (files: string[]) =>
    output
      .filter(({ fileName }) => files.includes(fileName))
      .reduce((sum, file) => sum + getGzippedSize(file.type === 'chunk' ? file.code : file.source), 0);
  const firstView = getGzippedSize(document) + weigh(firstViewFiles);
  const bundles = initial.reduce((sum, chunk) => sum + getGzippedSize(chunk.code), 0);
  const sizes = [
    { name: 'Document with its inline scripts', gzipped: getGzippedSize(document), limit: documentLimit },
    { name: `The ${initial.length} initial bundles`, gzipped: bundles, limit: initialBundlesLimit },
    {
      name: `Up to the first view, in ${firstViewFiles.length + 1} files`,
      gzipped: firstView,
      limit: firstViewLimit,
    },
    {
      name: `From there to the event form, in ${formFiles.length} files`,
      gzipped: weigh(formFiles),
      limit: formLimit,
    },
  ];
  return {
    sizes,
    firstViewFiles,
    formFiles,
    problems: [...getSizeProblems(sizes), ...getContentProblems(initial)],
  };
}

function getGzippedSize(text: string | Uint8Array): number {
  return gzipSync(text, { level: 9 }).length;
}

function getSizeProblems(sizes: BuildReport['sizes']): string[] {
  return sizes
    .filter(({ gzipped, limit }) => gzipped > limit)
    .map(({ name, gzipped, limit }) => `${name}: ${gzipped} bytes gzipped, over the limit of ${limit}`);
}

/** The start must not wait for a screen, and flag constants read before the flags are in would be wrong for good. */
function getContentProblems(initial: Rolldown.OutputChunk[]): string[] {
  const names = initial.map(getChunkName);
  const missing = initialBundles.filter((name) => !names.includes(name));
  const unplanned = names.filter((name) => !initialBundles.includes(name));
  const misplaced = initial.flatMap((chunk) => chunk.moduleIds).filter((id) => !mayLoadAtStart(id));
  return [
    ...missing.map((name) => `Initial bundle "${name}" is missing`),
    ...unplanned.map(
      (name) => `"${name}" is loaded at the start, but is none of the planned initial bundles`,
    ),
    ...misplaced.map((id) => `In the initial bundles, but must load later: ${id}`),
  ];
}

function mayLoadAtStart(id: string): boolean {
  if (id.startsWith('\0')) return true;
  if (id.includes('node_modules')) return !lateLibraries.test(id);
  return startFolders.test(id) || offlineStub.test(id);
}

/** What the page server knows and does is of no use to a page, and some of it is no business of its user's. */
export function findServerCode(output: Rolldown.RolldownOutput['output'][number][]): string[] {
  return output
    .flatMap((file) => (file.type === 'chunk' ? file.moduleIds : []))
    .filter((id) => /[\\/]src[\\/]page[\\/](?:server|server-data|templates)[\\/]|react-dom-server/.test(id))
    .map((id) => `In a bundle of the page, but belongs to the server: ${id}`);
}
