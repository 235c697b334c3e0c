/*
 * Takes a phone through a long random walk and fails as soon as the app throws, shows its apology
 * or stays blank. Each seed is a test of its own and also picks the settings, so a number is
 * enough to name a run. In the loop the page is looked at, the sight is counted and judged, and
 * then the walker acts on that same sight. Beside this the logs are searched for tokens, during
 * the walk and once after it. What the walk reached is printed whether it passed or failed.
 */
import type { Page } from '@playwright/test';
import { Dice } from '../../host/offline/random/dice';
import type { SessionSettings } from '../../host/server/host-context';
import { occasionalFeatures } from '../../host/server/occasional-features';
import { readEvents } from '../event-pages/server-events';
import { Phone } from '../screens/phone';
import { expect, test } from '../support/calendar-test';
import { lookAtPhone, type Sight } from './look-at-phone';
import { SlowAnswers } from './slow-answers';
import { TokenWatch } from './token-watch';
import { Walker } from './walker';

const steps = Number(process.env.WALK_STEPS ?? 50);
const firstSeed = Number(process.env.WALK_SEED ?? 0);
/**
 * A given seed runs alone, even "0", since a non-empty string is truthy. With no variables set,
 * seeds 0 and 1 run, which take only the first two setups.
 */
const runs = Number(process.env.WALK_RUNS ?? (process.env.WALK_SEED ? 1 : 2));

/** Longer than any time-out after which the page draws without what it waited for. */
const BLANK_MS = 20_000;
/** After this the person stops waiting for a spinner and does something else. */
const PATIENCE_MS = 2500;
const STEPS_PER_SEARCH = 25;

const { lastSignIn, saveWarnings, promo, survey, bookingForm } = occasionalFeatures;
const interruptions = [lastSignIn, saveWarnings, promo, survey, bookingForm].map(({ keys }) => keys);

/** Seeds take these in turn. */
const setups: [string, Partial<SessionSettings>][] = [
  ['every feature', { profile: 'full' }],
  ['no feature', { profile: 'default' }],
  [
    'the native database',
    { profile: 'full', bridgePath: 'current', features: { 'foundation-use-bridge-db': true } },
  ],
  ['interruptions', { profile: 'full', features: Object.assign({}, ...interruptions) }],
];

// The walk reports uncaught errors itself, with the steps that led to them.
test.use({ expectedErrors: /^/, keepsStoreTimeout: true, deviceScaleFactor: 1 });

for (let seed = firstSeed; seed < firstSeed + runs; seed++) {
  // With four setups, seed 6 takes index 2, the native database. A negative seed finds none, and
  // the empty array then leaves the settings at {}.
  const [setup, settings = {}] = setups[seed % setups.length] ?? [];

  test(`a random walk breaks nothing and logs no token: seed ${seed}, ${setup}`, async ({ page, host }) => {
    // The limit grows with the walk: 50 steps get 60 s + 200 s = 260 s.
    test.setTimeout(60_000 + steps * 4000);
    await host.change(settings);
    const tokens = new TokenWatch(page, host.session);
    // This has to come before the page opens, because an init script only reaches documents that
    // load after it was added.
    await tokens.watchConsole();
    const uncaught: string[] = [];
    page.on('pageerror', ({ message, stack }) => uncaught.push(stack || message));
    answerBrowser(page);
    await new Phone(page).open();
    // The panel's first tab draws every message, seen or not.
    await page.locator('.panel-tab', { hasText: 'Send' }).dispatchEvent('click');

    // The walker and the slow answers draw from the same dice, so an additional draw in either
    // shifts all later choices of a seed.
    const dice = new Dice(seed);
    const answers = new SlowAnswers(dice);
    await answers.begin(page);
    const touch = await page.context().newCDPSession(page);
    const walker = new Walker(page, touch, host, dice, answers, await readEvents(host));
    const tally = new Map<string, number>();
    try {
      // One round more than there are steps: the last one only looks, so that the outcome of the
      // final step is judged too.
      for (let step = 0; step <= steps; step++) {
        const sight = await waitForSight(page);
        for (const place of [sight.screen, ...sight.dialogs.map((name) => `"${name}"`)]) {
          tally.set(place, (tally.get(place) ?? 0) + 1);
        }
        if (uncaught.length > 0) throw new Error(`Uncaught: ${uncaught.join('\n')}`);
        if (sight.state === 'apology') throw new Error('The apology screen is shown');
        if (sight.state === 'blank') throw new Error(`${sight.screen} stays blank`);
        // With 50 steps this happens at 0, 25 and 50.
        if (step % STEPS_PER_SEARCH === 0) await tokens.searchJournal();
        if (step < steps) await walker.step(sight);
      }
    } catch (error) {
      const errors = (await host.getLog()).filter((line) => /react error/.test(line));
      const repeat = `WALK_SEED=${seed} WALK_STEPS=${steps} failed at step ${walker.story.length}, after:`;
      console.log([repeat, ...walker.story.slice(-25), ...errors.slice(-1)].join('\n  '));
      throw error;
    } finally {
      const places = [...tally].sort(([, first], [, second]) => second - first);
      console.log(`Seed ${seed} reached: ${places.map((place) => place.join(' ×')).join(', ')}`);
    }

    // Catches what was logged after the last search in the loop: with 60 steps that one came at
    // step 50.
    await tokens.searchJournal();
    await tokens.searchStoredLog();
    expect([...tokens.leaks], `tokens in the logs, WALK_SEED=${seed}`).toEqual([]);
    // Without a real token that fits the pattern, an empty list of leaks would prove nothing.
    expect(tokens.knowsTokens).toBe(true);
    const logs = [
      'console',
      'native log',
      'statistic',
      ...(settings.profile === 'full' ? ['stored log'] : []),
    ];
    // Each of these logs must have had something in it to search. Others, such as crashes, may be
    // there as well.
    expect([...tokens.searched]).toEqual(expect.arrayContaining(logs));
  });
}

/** Gives a page that is on its way the time to come. */
async function waitForSight(page: Page): Promise<Sight> {
  const startMs = Date.now();
  let blankSinceMs = startMs;
  for (;;) {
    const sight = await page.evaluate(lookAtPhone);
    if (sight.state !== 'blank') blankSinceMs = Date.now();
    // Blankness is timed from the last sight that was not blank, but loading from the start of the
    // wait. A spinner seen for 2.5 s is therefore returned as it is, while a blank page gets its
    // full 20 s.
    const isBlank = sight.state === 'blank' && Date.now() - blankSinceMs < BLANK_MS;
    const isLoading = sight.state === 'loading' && Date.now() - startMs < PATIENCE_MS;
    if (!isBlank && !isLoading) return sight;
    await page.waitForTimeout(50);
  }
}

/** Chooses a file when asked for one, and closes the windows that links open. */
function answerBrowser(page: Page): void {
  const file = { name: 'план 100%.txt', mimeType: 'text/plain', buffer: Buffer.from('План') };
  // The form may have closed in the meantime.
  page.on('filechooser', (chooser) => void chooser.setFiles(file).catch(() => undefined));
  page.on('popup', (popup) => void popup.close());
}
