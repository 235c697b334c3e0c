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
  let finding = found.get(address);
  if (!finding) {
    finding = findAnew(address);
    found.set(address, finding);
    finding.catch(() => found.delete(address));
  }
  return finding;
}

async function findAnew(address: string): Promise<string> {
  if (await canImport(address)) return address;
  const response = await fetch(address);
  if (!response.ok) throw new Error(`${response.status} for ${address}`);
  const code = await response.text();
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
  return URL.createObjectURL(new Blob([copy], { type: 'text/javascript' }));
}

function canImport(address: string): Promise<boolean> {
  return import(address).then(
    () => true,
    () => false,
  );
}
