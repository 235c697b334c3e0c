import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import type { EnvironmentOptions, Rolldown, ViteBuilder } from 'vite';
import { buildBundles } from './build-bundles.ts';
import { getBundlesInfo } from './page-files.ts';
import { oldestBrowser } from './targets.ts';

const serverFolder = 'dist/server';
const serverCodeFile = 'page-server-code.js';
/** The one script that a template engine loads. */
const pageServerFile = `${serverFolder}/page-server.js`;

/** Sets the constants that tell the code that no native app carries it. */
export const forTheWeb = { 'import.meta.env.VITE_PACKAGING': '"web"' };

/** How the page server's code is built: for an engine, or for the build's own use. */
export function getServerEnvironment(kind: 'engine' | 'package'): EnvironmentOptions {
  const deployment = Object.entries(process.env).filter(([name]) => name.startsWith('CALENDAR_'));
  const isForEngine = kind === 'engine';
  return {
    consumer: 'server',
    resolve: { noExternal: true },
    define: {
      ...(isForEngine && forTheWeb),
      'import.meta.env.DEPLOYMENT': JSON.stringify(Object.fromEntries(deployment)),
      'process.env.NODE_ENV': '"production"',
    },
    // The engine's runtime is no Node: it loads no modules.
    keepProcessEnv: false,
    build: {
      ssr: true,
      outDir: serverFolder,
      emptyOutDir: false,
      copyPublicDir: false,
      cssMinify: true,
      cssTarget: oldestBrowser,
      rolldownOptions: isForEngine
        ? { input: 'src/page/server/entry.ts', output: { format: 'iife', entryFileNames: serverCodeFile } }
        : { input: 'src/page/server/static-entry.ts', output: { entryFileNames: 'document.mjs' } },
    },
  };
}

/** The page's bundles for the web, and the server's script, which names them. */
export async function buildPageServer(builder: ViteBuilder): Promise<Rolldown.RolldownOutput['output']> {
  const { web, pageServer } = builder.environments;
  if (!web || !pageServer) throw new Error('An environment of the build is missing');
  const [page] = await Promise.all([buildBundles(builder, web), builder.build(pageServer)]);

  const codeFile = `${serverFolder}/${serverCodeFile}`;
  // The function begins in the first line: the error page counts the lines of a stack in its text.
  const script = [
    `function __PARVO_NEXT_BUNDLE__() { ${readFileSync(codeFile, 'utf8')}}`,
    `var PARVO_NEXT_BUNDLES_INFO = ${JSON.stringify(getBundlesInfo(page.output))};`,
    '__PARVO_NEXT_BUNDLE__();',
  ];
  writeFileSync(pageServerFile, script.join('\n'));
  rmSync(codeFile);
  return page.output;
}
