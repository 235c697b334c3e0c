/*
 * Checks what was asked for on the command line, then hands it to a Playwright run that takes the
 * pictures. The request travels as one JSON text in the SHOTS variable, beside the path of the
 * browser. Wrong input ends in a Failure before the browser and the build are prepared, so a
 * typing error costs no waiting.
 */
import { readArguments } from './arguments.mjs';
import { ensureBrowser } from './browser.mjs';
import { buildWhenStale } from './build.mjs';
import { Failure, run } from './processes.mjs';

const profiles = ['default', 'full'];

const options = {
  profile: { type: 'string', default: 'default' },
  width: { type: 'string', default: '360' },
  features: { type: 'string', default: '{}' },
  readme: { type: 'boolean', default: false },
};

/** Pictures of routes inside the phone, light and dark, on the day of the tests; or the README's picture. */
export async function takeShots(args) {
  const { values, positionals } = readArguments(args, options, true);
  const shots = {
    routes: positionals.length ? positionals : ['/'],
    profile: values.profile,
    width: Number(values.width),
    features: readFeatures(values.features),
  };
  if (!profiles.includes(shots.profile)) {
    throw new Failure(`There is no profile "${shots.profile}". There are: ${profiles.join(', ')}`);
  }
  // Put this way round, the test also refuses NaN, which is what Number makes of a text such as
  // "wide".
  if (!(shots.width > 0)) throw new Failure(`--width must be a number of pixels, not "${values.width}"`);
  await checkRoutes(shots.routes);
  const browser = await ensureBrowser();
  await buildWhenStale();
  const file = values.readme ? 'readme.shots' : 'routes.shots';
  await run('playwright', ['test', file], { env: { CHROMIUM: browser, SHOTS: JSON.stringify(shots) } });
}

function readFeatures(text) {
  try {
    return JSON.parse(text);
  } catch {
    throw new Failure(`--features must be JSON, such as '{"some-feature": true}', not ${text}`);
  }
}

/** The calendar itself leads from an unknown address to its first page, and the picture would be of that. */
async function checkRoutes(routes) {
  const { runnerImport } = await import('vite');
  const { module } = await runnerImport('./src/navigation/templates.ts', { configFile: false });
  const templates = Object.values(module.templates);
  // Each ":name" stands for one path segment, and a query may follow: "/a/:id" becomes
  // "^/a/[^/?]+(\?|$)", which accepts "/a/5?x=1" but not "/a/5/b".
  const patterns = templates.map((template) => new RegExp(`^${template.replace(/:\w+/g, '[^/?]+')}(\\?|$)`));
  const unknown = routes.find((route) => !patterns.some((pattern) => pattern.test(route)));
  if (unknown) throw new Failure(`There is no page at "${unknown}". There are: ${templates.join(' ')}`);
}
