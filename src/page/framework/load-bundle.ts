import { getOrCreate } from '@/foundation/functions';
import { isFunction, isString } from '@/foundation/guards';
import { getPageGlobal } from '@/foundation/page';

const staticImport = /\b(from|import)\s*"(\.\/[^"]+)"/g;

/** Under which address each bundle can be had that did not come at first. */
const found = new Map<string, Promise<string>>();

/**
 * Every `import()` of the bundles, which the build has call this. Many browsers ask for a module only once and remember
 * a failure for as long as the page lives: a moment without a network would cost a dialog, or the way to save, for good.
 */
export async function loadBundle(path: string): Promise<unknown> {
  try {
    return await import(path);
  } catch (error) {
    const address = await find(new URL(path, import.meta.url).href).catch(() => Promise.reject(error));
    return import(address);
  }
}

function find(address: string): Promise<string> {
  return getOrCreate(found, address, () => {
    const finding = findAnew(address);
    finding.catch(() => found.delete(address));
    return finding;
  });
}

async function findAnew(address: string): Promise<string> {
  if (await canImport(address)) return address;
  const code = await download(address).catch((error) => {
    const getFallbackUrl = getPageGlobal('getFallbackUrl');
    const url = isFunction(getFallbackUrl) && getFallbackUrl(address);
    return isString(url) ? download(url) : Promise.reject(error);
  });
  const needed = new Map<string, string>();
  await Promise.all(
    [...code.matchAll(staticImport)].map(async ([, , path = '']) =>
      needed.set(path, await find(new URL(path, address).href)),
    ),
  );
  if (await canImport(address)) return address;
  // To a browser that remembers, a copy is another module. It shares what it needs with the bundles that did come.
  const copy = code
    .replace(staticImport, (_, word, path) => `${word}"${needed.get(path)}"`)
    .replaceAll('import.meta.url', JSON.stringify(address));
  // Errors are told with the bundle's own address.
  const text = `${copy}\n//# sourceURL=${address}`;
  const copyAddress = URL.createObjectURL(new Blob([text], { type: 'text/javascript' }));
  // A network may answer with its login page: that must not stay in the bundle's place.
  await import(copyAddress);
  return copyAddress;
}

async function download(url: string): Promise<string> {
  const response = await fetch(url);
  if (!response.ok) throw new Error(`${response.status} for ${url}`);
  return response.text();
}

function canImport(address: string): Promise<boolean> {
  return import(address).then(
    () => true,
    () => false,
  );
}
