import { parseArgs } from 'node:util';
import { ensureBrowser } from './browser.mjs';
import { buildWhenStale } from './build.mjs';
import { run } from './processes.mjs';

const options = {
  profile: { type: 'string', default: 'default' },
  width: { type: 'string', default: '360' },
  features: { type: 'string', default: '{}' },
  readme: { type: 'boolean', default: false },
};

/** Pictures of routes inside the phone, light and dark, on the day of the tests; or the README's picture. */
export async function takeShots(args) {
  const { values, positionals } = parseArgs({ args, options, allowPositionals: true });
  const browser = await ensureBrowser();
  await buildWhenStale();
  const shots = {
    routes: positionals.length ? positionals : ['/'],
    profile: values.profile,
    width: Number(values.width),
    features: JSON.parse(values.features),
  };
  const file = values.readme ? 'readme.shots' : 'routes.shots';
  await run('playwright', ['test', file], { env: { CHROMIUM: browser, SHOTS: JSON.stringify(shots) } });
}
