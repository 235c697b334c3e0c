import type { BuildEnvironment, Rolldown, ViteBuilder } from 'vite';
import { gatherRoads } from './gather-roads.ts';
import { gatheredModules } from './page-chunks.ts';
import { isDevelopment } from './targets.ts';

/**
 * The bundles of one packaging, after a trial of its own: each uses other modules, and one that the trial has not
 * seen would end in a circle of bundles. One packaging at a time, since they share what the trial finds out.
 */
export async function buildBundles(
  builder: ViteBuilder,
  page: BuildEnvironment,
): Promise<Rolldown.RolldownOutput> {
  if (!isDevelopment) {
    gatheredModules.clear();
    page.config.build.write = false;
    gatherRoads(await builder.build(page));
    page.config.build.write = true;
  }
  const result = await builder.build(page);
  if (!('output' in result)) throw new Error('The page gave no single build');
  return result;
}
