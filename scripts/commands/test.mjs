import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { join, relative } from 'node:path';
import { stripVTControlCharacters } from 'node:util';
import { readArguments } from './arguments.mjs';
import { ensureBrowser } from './browser.mjs';
import { buildWhenStale } from './build.mjs';
import { Failure, run, runQuietly, start, waitFor } from './processes.mjs';

const resultsFolder = 'test-results';

/** All tests, or those in files whose path has one of the given words in it. */
export async function test(args) {
  const { positionals: words } = readArguments(args, {}, true);
  const browser = await ensureBrowser();
  await buildWhenStale();
  mkdirSync(resultsFolder, { recursive: true });

  const unit = await runTests('vitest', ['run', '--passWithNoTests', ...words], readUnitResults);
  const page = await runTests('playwright', ['test', '--pass-with-no-tests', ...words], readPageResults, {
    CHROMIUM: browser,
  });
  if (page.failures.length) printFailedPages();

  const passed = unit.passed + page.passed;
  const failed = unit.failures.length + page.failures.length;
  const skipped = unit.skipped + page.skipped;
  if (passed + failed + skipped === 0)
    throw new Failure(`No test file has ${words.join(' or ')} in its path`);
  // At the very end, because of a long output often only the last lines are kept.
  for (const failure of [...unit.failures, ...page.failures]) console.log(`\n${failure}`);
  // Whoever reports a failure copies these lines.
  const { output: about } = await runQuietly(browser, ['--version']);
  console.log(`\nNode ${process.versions.node}, ${/\w+ \d+\.[\d.]+/.exec(about)?.[0] ?? browser}`);
  // The last line is read by programs too.
  console.log(`${passed} passed, ${failed} failed${skipped ? `, ${skipped} skipped` : ''}`);
  if (failed) throw new Failure('');
}

/** Starts the page in the oldest browser that it supports. */
export async function testOldBrowser() {
  await buildWhenStale();
  await run('node', ['scripts/commands/old-browser.mjs']);
}

async function runTests(program, args, readResults, env) {
  const file = `${resultsFolder}/${program}.json`;
  rmSync(file, { force: true });
  const code = await waitFor(start(program, args, { env: { ...env, TEST_REPORT: file } }));
  const results = existsSync(file)
    ? readResults(JSON.parse(readFileSync(file, 'utf8')))
    : { passed: 0, failures: [], skipped: 0 };
  // A run that broke off, or a file that does not load, fails no single test and is a failure all the same.
  if (code && !results.failures.length)
    results.failures.push(`${program} ended with ${code}, see its output`);
  return results;
}

function readUnitResults({ numPassedTests, numPendingTests, testResults }) {
  const failures = testResults.flatMap(({ name, assertionResults }) =>
    assertionResults
      .filter(({ status }) => status === 'failed')
      .map(({ fullName, failureMessages }) =>
        describeFailure(relative('.', name), fullName, failureMessages[0]),
      ),
  );
  return { passed: numPassedTests, failures, skipped: numPendingTests };
}

function readPageResults({ stats, suites }) {
  const specs = suites.flatMap(function readSpecs({ specs, suites = [] }) {
    return [...specs, ...suites.flatMap(readSpecs)];
  });
  const failures = specs
    .filter(({ ok }) => !ok)
    .map(({ file, line, title, tests }) =>
      describeFailure(`tests/${file}:${line}`, title, tests[0]?.results[0]?.error?.message),
    );
  return { passed: stats.expected, failures, skipped: stats.skipped };
}

function describeFailure(place, title, message = '') {
  const lines = stripVTControlCharacters(message).split('\n').slice(0, 12);
  return [`${place} › ${title}`, ...lines].join('\n  ');
}

/** What the screen showed when a browser test failed, and what was said: elsewhere nobody may get to see the files. */
function printFailedPages() {
  const folder = `${resultsFolder}/pages`;
  const tests = existsSync(folder) ? readdirSync(folder) : [];
  const read = (test, file) => {
    const path = join(folder, test, file);
    return existsSync(path) ? readFileSync(path, 'utf8') : '';
  };
  for (const test of tests) {
    const screen = read(test, 'error-context.md').split('```yaml\n')[1]?.split('```')[0];
    if (screen) console.log(`\n${test}\n${read(test, 'talk.txt')}\n${screen}`);
  }
}
