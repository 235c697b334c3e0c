import { isString } from '@/foundation/guards';
import type { LinkedFile } from '../../templates';

/** The build's files, as paths under the static base. */
export interface BundlesInfo {
  entries?: { app?: string[]; main?: string[] };
  /** For each chunk, every file that it needs beyond those of the entry. */
  chunks?: Record<string, string[]>;
}

export type ChunkSelector = string | RegExp | { name: string | RegExp; linkRel?: string };

const isScript = (path: string) => /\.js(\?|$)/.test(path);
const isStyle = (path: string) => /\.css(\?|$)/.test(path);

export function filterEntries(paths: string[]): { scripts: string[]; styles: string[] } {
  return { scripts: paths.filter(isScript), styles: paths.filter(isStyle) };
}

/** The files of the selected chunks. One that several of them need is named once. */
export function filterChunks(
  chunks: Record<string, string[]>,
  selectors: ChunkSelector[] = [],
): { scripts: LinkedFile[]; styles: LinkedFile[] } {
  const wanted = selectors.map((selector) =>
    isString(selector) || selector instanceof RegExp ? { name: selector, linkRel: undefined } : selector,
  );
  const selected: string[][] = [];
  const byUrl = new Map<string, LinkedFile>();
  for (const [chunk, urls] of Object.entries(chunks)) {
    const selector = wanted.find(({ name }) => (isString(name) ? name === chunk : chunk.search(name) >= 0));
    if (!selector) continue;
    selected.push(urls);
    for (const url of urls) {
      if (!byUrl.has(url)) byUrl.set(url, { url, rel: selector.linkRel ?? 'preload' });
    }
  }
  const files = [...byUrl.values()].map((file) => ({
    ...file,
    isCommon: selected.every((urls) => urls.includes(file.url)),
  }));
  return {
    scripts: files.filter(({ url }) => isScript(url)),
    styles: files.filter(({ url }) => isStyle(url)),
  };
}
