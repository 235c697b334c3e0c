import type { ViteBuilder } from 'vite';
import { firstViewChunks, formChunks } from './build-report.ts';
import { gatheredModules } from './page-chunks.ts';
import { getPageFiles } from './page-files.ts';

/** The roads that people take most, each by the lazily loaded files at its end. */
const roads = {
  'first-view': firstViewChunks,
  form: formChunks,
  'saved-event': ['EditEventPage'],
  // Every start fetches these beside its first view: none of them may bring the form along for one function.
  views: ['WrapDayEventsPage', 'YearPage'],
  tutorial: ['TutorialRedirect'],
  flags: ['InitFlagsOverRpc'],
  surveys: ['FeedbackHelper'],
};

/** The first view has them in a second bundle: a phone compiles two files on two cores. */
const LIBRARIES = /[\\/](?:node_modules|light-libraries)[\\/]|light-gql\.ts$/;

/** Reads off a trial build what each road needs, and makes one bundle of it. */
export function gatherRoads(trial: Awaited<ReturnType<ViteBuilder['build']>>): void {
  if (!('output' in trial)) throw new Error('The page gave no single build');
  const chunks = trial.output.filter((file) => file.type === 'chunk');
  const getModules = (ends: string[]) => {
    const { chunkScripts } = getPageFiles(trial.output, ends);
    // Each end keeps a file of its name, by which the document asks for it.
    return chunks
      .filter(({ fileName }) => chunkScripts.includes(fileName))
      .flatMap(({ moduleIds, facadeModuleId }) => moduleIds.filter((id) => id !== facadeModuleId));
  };
  const needs = Object.entries(roads).map(([name, ends]) => ({ name, modules: new Set(getModules(ends)) }));
  const [firstView, ...others] = needs;
  for (const id of needs.flatMap(({ modules }) => [...modules])) {
    // What two later roads share is a bundle of its own: the day view must not load the form for one button.
    const users = firstView?.modules.has(id) ? [firstView] : others.filter(({ modules }) => modules.has(id));
    const bundle = users.map(({ name }) => name).join('~');
    gatheredModules.set(id, bundle === 'first-view' && LIBRARIES.test(id) ? 'first-view-libraries' : bundle);
  }
}
