/*
 * Runs the static checks and fails once if any of them found something. Types of the API are made
 * first and alone; then the outside tools and the check of the build run side by side. Each check
 * prints its own outcome and hands back a boolean, from which the final verdict is drawn.
 */
import { buildWhenStale, readBuildReport } from './build.mjs';
import { Failure, runQuietly } from './processes.mjs';

const checks = [
  ['types', 'tsc', ['--noEmit', '-p', 'tsconfig.json']],
  ['types of page code against old browsers', 'tsc', ['--noEmit', '-p', 'tsconfig.page.json']],
  ['format and lint', 'biome', ['check', '--colors=off', '--max-diagnostics=200', '.']],
  ['imports, classes, tokens and styles', 'node', ['scripts/check/run-rules.mjs']],
  ['unused files, exports and packages', 'knip', ['--no-progress']],
  ['promises and import cycles', 'oxlint', ['--type-aware', 'src', 'host', 'tests', 'scripts']],
];

/** Everything that can be told without running the calendar. */
export async function check() {
  // First, because the types that it makes are looked at by the others.
  const areTypesCurrent = await checkApiTypes();
  // `areTypesCurrent` is already a plain boolean, which `Promise.all` passes through, so stale API
  // types fail the run only after the other checks have reported too.
  const results = await Promise.all([areTypesCurrent, ...checks.map(runCheck), checkBuild()]);
  if (results.includes(false)) throw new Failure('The check has found something');
}

async function runCheck([name, program, args]) {
  const { code, output } = await runQuietly(program, args);
  return tell(name, code === 0, output);
}

/**
 * Any file named as changed counts as a failure, so that the new types get committed.
 */
async function checkApiTypes() {
  const { runnerImport } = await import('vite');
  const { module } = await runnerImport('./scripts/build/graphql-operations.ts', { configFile: false });
  const changed = await module.writeGraphqlTypes();
  return tell(
    'types of the calendar API',
    changed.length === 0,
    `Made anew, to be committed: ${changed.join(', ')}`,
  );
}

/**
 * Problems are read from the stored report, so they are told again even when the build is current
 * and gets skipped.
 */
async function checkBuild() {
  await buildWhenStale();
  const { problems } = readBuildReport();
  return tell('sizes and contents of the first load', problems.length === 0, problems.join('\n'));
}

/**
 * Prints without awaiting between the two lines, so the output of parallel checks does not mix.
 */
function tell(name, isGood, output) {
  if (!isGood) console.log(output);
  console.log(`${isGood ? '✓' : '✗'} ${name}`);
  return isGood;
}
