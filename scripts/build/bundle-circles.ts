import type { Rolldown } from 'vite';

/** Modules without a circle can still be packed into bundles with one, and the first to run then finds the other empty. */
export function findBundleCircles(output: Rolldown.RolldownOutput['output']): string[] {
  const importsOf = new Map(output.map((file) => [file.fileName, file.type === 'chunk' ? file.imports : []]));
  const done = new Set<string>();
  const visit = (file: string, path: string[]): string[] => {
    if (path.includes(file)) {
      return [`Bundles import each other: ${[...path.slice(path.indexOf(file)), file].join(' → ')}`];
    }
    if (done.has(file)) return [];
    done.add(file);
    return (importsOf.get(file) ?? []).flatMap((next) => visit(next, [...path, file]));
  };
  return [...importsOf.keys()].flatMap((file) => visit(file, []));
}
