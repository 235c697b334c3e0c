import { createHash } from 'node:crypto';
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { build, type Rolldown, type ViteBuilder } from 'vite';
import { buildHost } from '../../host/build.mjs';
import { hasDeploymentSettings } from '../commands/build.mjs';
import { buildBundles } from './build-bundles.ts';
import { buildPageServer } from './build-page-server.ts';
import { type BuildReport, findServerCode, getBuildReport } from './build-report.ts';
import { buildStandalone } from './build-standalone.ts';
import { findBundleCircles } from './bundle-circles.ts';
import { writeGraphqlTypes } from './graphql-operations.ts';
import { compileInlineScript } from './inline-scripts.ts';
import { findNewerFunctions } from './newer-functions.ts';
import { getBundlesInfo } from './page-files.ts';
import { isDevelopment } from './targets.ts';

type Templates = typeof import('../../src/page/server/static-entry');

const documentFile = 'dist/index.html';
const serviceWorkerFile = 'dist/offline-sw.js';
const reportFile = 'dist/build-report.json';
/** For the native app's own script engine, which the app starts beside the page. */
const nativeEngineFile = 'dist/native/telemetry-kit.js';

/** The types of the calendar API first, which the code imports; then the bundles, then the document that names them, then the server that gives both out. */
export async function buildCalendar(builder: ViteBuilder): Promise<void> {
  const { client, document } = builder.environments;
  if (!client || !document) throw new Error('An environment of the build is missing');
  await writeGraphqlTypes();
  const [page] = await Promise.all([buildBundles(builder, client), builder.build(document)]);
  const report = await writeDocument(page.output);
  const [webPage] = await Promise.all([
    buildPageServer(builder),
    writeNativeEngine(),
    writeServiceWorker(page.output),
    buildStandalone(),
    buildHost({ outDir: resolve('dist/host') }),
    build({ configFile: 'host/gallery/vite.config.ts', logLevel: 'warn' }),
  ]);
  report.problems.push(
    ...findServerCode([...page.output, ...webPage]),
    ...findNewerFunctions(page.output),
    ...findBundleCircles(page.output),
  );
  if (!isDevelopment) printReport(report);
  writeFileSync(
    reportFile,
    JSON.stringify({ ...report, isUsual: !isDevelopment && !hasDeploymentSettings() }),
  );
}

async function writeNativeEngine(): Promise<void> {
  mkdirSync(dirname(nativeEngineFile), { recursive: true });
  writeFileSync(nativeEngineFile, (await compileInlineScript('src/telemetry/native-engine.ts')).code);
}

/** It knows every file of the build, and so changes with each build and can keep screens that were never opened. */
async function writeServiceWorker(output: Rolldown.RolldownOutput['output']): Promise<void> {
  const files = output.map(({ fileName }) => {
    const path = `/bundles/calendar-superapp/${fileName}`;
    const digest = createHash('sha256')
      .update(readFileSync(`dist${path}`))
      .digest('base64');
    return `${path}#sha256-${digest}`;
  });
  const { code } = await compileInlineScript('src/offline/workers/entries/offline-sw.ts');
  writeFileSync(serviceWorkerFile, `const $BUILD_FILES=${JSON.stringify(files)};${code}`);
}

async function writeDocument(output: Rolldown.RolldownOutput['output']): Promise<BuildReport> {
  // The name changes, so that a running watcher does not get the templates of its first build.
  const templates = `${pathToFileURL(resolve('dist/server/document.mjs')).href}?${Date.now()}`;
  const { renderPackagedDocument }: Templates = await import(templates);
  const html = renderPackagedDocument(getBundlesInfo(output));
  mkdirSync('dist', { recursive: true });
  writeFileSync(documentFile, html);
  return getBuildReport(html, output);
}

function printReport({ sizes, problems }: BuildReport): void {
  for (const { name, gzipped, limit } of sizes) {
    console.log(`${name}: ${(gzipped / 1000).toFixed(1)} of ${limit / 1000} kB (gzip)`);
  }
  for (const problem of problems) console.warn(problem);
}

/** Old web views get what they lack before any other module runs: the first bundle begins with it. */
export async function getFirstLines(chunk: Rolldown.RenderedChunk): Promise<string> {
  if (chunk.name !== 'rolldown-runtime') return '';
  return (await compileInlineScript('src/page/fills.ts')).code;
}
