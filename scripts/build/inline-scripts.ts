import { dirname, resolve } from 'node:path';
import { rolldown } from 'rolldown';
import type { Plugin } from 'vite';
import { HINT } from './compile-ahead.ts';
import { mendWebVitals } from './slim-libraries.ts';
import { oldestBrowser, shortOutput, withoutTimings } from './targets.ts';

const query = '?inline-script';

/**
 * `import source from './name.ts?inline-script'` gives the text of a small classic script, ready to be
 * written between script tags: everything it imports is inside, and nothing leaks into the page's globals.
 */
export function inlineScripts(): Plugin {
  // Several outputs of the build carry the same scripts.
  const compiled = new Map<string, Promise<InlineScript>>();
  return {
    name: 'calendar:inline-scripts',
    enforce: 'pre',
    watchChange: () => compiled.clear(),
    async resolveId(id, importer) {
      if (!id.endsWith(query)) return null;
      const file = id.slice(0, -query.length);
      const found = await this.resolve(file, importer, { skipSelf: true });
      return (found?.id ?? resolve(dirname(importer ?? '.'), file)) + query;
    },
    async load(id) {
      if (!id.endsWith(query)) return null;
      const script = compiled.get(id) ?? compileInlineScript(id.slice(0, -query.length));
      compiled.set(id, script);
      const { code, files } = await script;
      for (const file of files) this.addWatchFile(file);
      // Else the engine would stop at the first call of each function, and read it a second time.
      return { code: `export default ${JSON.stringify(HINT + code)};`, moduleSideEffects: false };
    },
  };
}

interface InlineScript {
  code: string;
  files: string[];
}

export async function compileInlineScript(file: string): Promise<InlineScript> {
  const bundle = await rolldown({
    input: file,
    checks: withoutTimings,
    platform: 'browser',
    plugins: [mendWebVitals()],
    tsconfig: resolve('tsconfig.json'),
    transform: { target: oldestBrowser, ...shortOutput },
  });
  try {
    const { output } = await bundle.generate({ format: 'iife', minify: true, codeSplitting: false });
    const files = output[0].moduleIds.filter((id) => !id.startsWith('\0'));
    return { code: makeSafeInHtml(output[0].code.trim()), files };
  } finally {
    await bundle.close();
  }
}

/** Inside a script element "<!--" followed by "<script" would swallow the rest of the page. */
function makeSafeInHtml(code: string): string {
  return code.replaceAll('<!--', '\\x3C!--').replaceAll(/<\/script/gi, '\\x3C/script');
}
