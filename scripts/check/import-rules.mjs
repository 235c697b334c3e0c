import { posix } from 'node:path';
import { parseSync } from 'vite';
import { layers, libraries, narrowLayers, sideDoors } from './layers.mjs';

const isInside = (path, folder) => path === folder || path.startsWith(`${folder}/`);
const isTestCode = (path) => /\.test\.tsx?$|\/testing\//.test(path);
const isRegistry = (path) => /^shell\/.*-registry\.ts$/.test(path);

/**
 * What is wrong with the imports of a file. Paths are counted from `src`.
 * @param {string} file
 * @param {string} text
 * @param {(folder: string) => boolean} hasDoor
 * @returns {{ offset: number, message: string }[]}
 */
export function findImportFaults(file, text, hasDoor) {
  if (getLayer(file) === -1) {
    return [{ offset: 0, message: 'A new folder needs its place in scripts/check/layers.mjs' }];
  }
  return readImports(file, text).flatMap(({ request, offset, isLazy }) => {
    const target = resolveRequest(file, request);
    // A screen on demand is named by its own file, which so becomes a bundle.
    const isOnDemand = isLazy && target !== undefined;
    if (isOnDemand && isRegistry(file)) return [];
    const message =
      findNarrowFault(file, request, target) ??
      findDirectionFault(file, request, target) ??
      (isOnDemand ? undefined : findDoorFault(file, request, target, hasDoor));
    return message ? [{ offset, message }] : [];
  });
}

function readImports(file, text) {
  const { staticImports, staticExports } = parseSync(file, text).module;
  const fixed = [...staticImports, ...staticExports.flatMap(({ entries }) => entries)]
    .flatMap(({ moduleRequest }) => moduleRequest ?? [])
    .map(({ value, start }) => ({ request: value, offset: start, isLazy: false }));
  // By the text: the parser does not list those that stand in a type.
  const lazy = [...text.matchAll(/\bimport\(\s*'([^']+)'/g)].map(({ 1: request, index }) => ({
    request,
    offset: index,
    isLazy: true,
  }));
  return [...new Map([...fixed, ...lazy].map((entry) => [entry.offset, entry])).values()];
}

/** Nothing for a library. */
function resolveRequest(file, request) {
  const path = request.replace(/(\.tsx?)?(\?.*)?$/, '');
  if (path.startsWith('@/')) return path.slice(2);
  return path.startsWith('.') ? posix.join(posix.dirname(file), path) : undefined;
}

function getLayer(path) {
  return layers.findIndex((layer) => isInside(path, layer));
}

function findNarrowFault(file, request, target) {
  const rule = narrowLayers.find(({ folder }) => isInside(file, folder));
  if (!rule || (isTestCode(file) && !target)) return undefined;
  const isForeign = target && ![rule.folder, ...rule.allowed].some((folder) => isInside(target, folder));
  const isRefused = isForeign || rule.refused?.some((pattern) => pattern.test(target ?? request));
  return isRefused ? `"${request}": ${rule.reason}` : undefined;
}

function findDirectionFault(file, request, target) {
  // A test may set its scene with anything.
  if (isTestCode(file)) return undefined;
  if (request.startsWith('@host/') || target?.startsWith('../') || (target && isTestCode(`${target}/`)))
    return `"${request}" is no part of the calendar: only tests may import it`;
  if (target === undefined || getLayer(target) <= getLayer(file)) return undefined;
  return `"${request}" comes after ${layers[getLayer(file)]}: move what is shared down, or have it handed in`;
}

function findDoorFault(file, request, target, hasDoor) {
  if (target === undefined || isTestCode(file) || sideDoors.includes(target)) return undefined;
  if (libraries.some((folder) => isInside(file, folder) && isInside(target, folder))) return undefined;
  // A folder with an `index.ts` is a door wherever it lies; inline scripts are built file by file.
  if (hasDoor(target) || request.includes('?inline-script')) return undefined;
  for (let folder = posix.dirname(target); !isInside(file, folder) && folder !== '.'; ) {
    if (hasDoor(folder)) return `"${request}" goes past a front door: import it from "@/${folder}"`;
    folder = posix.dirname(folder);
  }
  if (getLayer(target) === getLayer(file)) return undefined;
  return `"${request}" has no front door: export what is shared from an index.ts of its folder`;
}
