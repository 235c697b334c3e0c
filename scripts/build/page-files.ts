import type { Rolldown } from 'vite';
import { getChunkName, initialBundles } from './page-chunks.ts';

type Chunk = Rolldown.OutputChunk;

export interface PageFiles {
  /** What the document loads at once, in order. */
  initial: Chunk[];
  scripts: string[];
  styles: string[];
  chunkScripts: string[];
  chunkStyles: string[];
}

/** Sorts the build's output into what the document loads at once and what it fetches ahead. */
export function getPageFiles(output: Rolldown.RolldownOutput['output'], firstScreen: string[]): PageFiles {
  const chunks = output.filter((file) => file.type === 'chunk');
  const byFile = new Map(chunks.map((chunk) => [chunk.fileName, chunk]));
  const withImports = (roots: Chunk[]): Chunk[] => {
    const found = new Set<Chunk>();
    const add = (chunk: Chunk) => {
      if (found.has(chunk)) return;
      found.add(chunk);
      for (const file of chunk.imports) {
        const imported = byFile.get(file);
        if (imported) add(imported);
      }
    };
    for (const root of roots) add(root);
    return [...found];
  };

  const rank = (chunk: Chunk) => {
    const place = initialBundles.indexOf(getChunkName(chunk));
    // A file that nobody planned still has to be loaded; before the entry, which ends the list.
    return place < 0 ? initialBundles.length - 1.5 : place;
  };
  const initial = withImports(chunks.filter((chunk) => chunk.isEntry)).sort((a, b) => rank(a) - rank(b));
  const ahead = firstScreen
    .flatMap((name) =>
      withImports(chunks.filter((chunk) => chunk.isDynamicEntry && getChunkName(chunk) === name)),
    )
    .filter((chunk, index, all) => !initial.includes(chunk) && all.indexOf(chunk) === index);

  const styles = getStyles(initial);
  return {
    initial,
    scripts: initial.map((chunk) => chunk.fileName),
    styles,
    chunkScripts: ahead.map((chunk) => chunk.fileName),
    chunkStyles: getStyles(ahead).filter((file) => !styles.includes(file)),
  };
}

/** The files of the entry and of each chunk, from which the page server takes what a document names. */
export function getBundlesInfo(output: Rolldown.RolldownOutput['output']) {
  const { scripts, styles } = getPageFiles(output, []);
  const names = output.flatMap((file) =>
    file.type === 'chunk' && file.isDynamicEntry ? getChunkName(file) : [],
  );
  const chunks = names.sort().map((name): [string, string[]] => {
    // No screen shows before the root of the app has loaded.
    const { chunkScripts, chunkStyles } = getPageFiles(output, ['CalendarRoot', name]);
    return [name, [...chunkScripts, ...chunkStyles]];
  });
  return { entries: { app: [...scripts, ...styles] }, chunks: Object.fromEntries(chunks) };
}

function getStyles(chunks: Chunk[]): string[] {
  return [...new Set(chunks.flatMap((chunk) => [...(chunk.viteMetadata?.importedCss ?? [])]))];
}
