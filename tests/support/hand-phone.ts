import { spawn } from 'node:child_process';
import { createServer, type IncomingMessage } from 'node:http';
import type { AddressInfo } from 'node:net';
import { text } from 'node:stream/consumers';
import { chromium, devices } from '@playwright/test';
import { findBrowser } from '../../scripts/commands/browser.mjs';
import { Phone } from '../screens/phone';
import { lookAtPhone, pickValue } from '../whole/look-at-phone';
import { noNetwork } from '../whole/person/troubles';
import { getFreePort } from './free-port';
import { drag, type Point, swipe } from './gestures';
import { enlargeLetters } from './letters';
import { TestHost } from './native-host';
import { setClock } from './set-clock';
import { TEST_NOW } from './shift-clock.mjs';

/** What a phone is begun with. */
export interface HandPhoneOptions {
  width?: number;
  height?: number;
  letters?: number;
  theme?: 'light' | 'dark';
  zone?: string;
  profile?: 'default' | 'full';
  /** Goes on working without a network. */
  offline?: boolean;
  now?: string;
  features?: Record<string, unknown>;
}

const OFFLINE = {
  'foundation-enabled': true,
  'enable-touch-offline-mode': true,
  'foundation-default-precache-offset': 1,
};
/** Nobody has forgotten a phone for longer than that. */
const IDLE_MS = 10 * 60_000;
const clean = (words: string) => words.replaceAll('\u00AD', '');
const AsyncFunction = (async () => undefined).constructor as FunctionConstructor;

/** A phone with a server of its own that does what it is told in JavaScript. Resolves with the port that hears it. */
export async function serveHandPhone(folder: string, options: HandPhoneOptions): Promise<number> {
  const { width = 360, height = 740, letters = 1, theme = 'light', zone = 'Europe/Moscow' } = options;
  const baseURL = `http://localhost:${await getFreePort()}`;
  const server = spawn('node', ['dist/host/main.js'], {
    env: {
      ...process.env,
      NODE_OPTIONS: '--import ./tests/support/test-server.mjs',
      PORT: new URL(baseURL).port,
      DATA_DIR: `${folder}/data`,
    },
    stdio: 'inherit',
  });
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM ?? findBrowser() });
  const context = await browser.newContext({
    ...devices['Pixel 7'],
    viewport: { width, height },
    deviceScaleFactor: 2,
    baseURL,
    locale: 'ru-RU',
    colorScheme: theme,
  });
  await context.addCookies([{ name: 'host-session', value: 'hand', url: baseURL }]);
  const page = await context.newPage();
  await setClock(page, options.now ? Date.parse(options.now) : TEST_NOW);
  const errors: string[] = [];
  context.on('weberror', (event) => errors.push(event.error().stack ?? event.error().message));
  const clock = await context.newCDPSession(page);
  const setZone = (timezoneId: string) => clock.send('Emulation.setTimezoneOverride', { timezoneId });
  await setZone(zone);

  const host = new TestHost(page, 'hand');
  const phone = new Phone(page);
  while (!(await fetch(`${baseURL}/host/control/settings`).catch(() => undefined))) await wait(100);
  await host.change({
    theme,
    profile: options.profile,
    bridgePath: options.features?.['use-tesmar-bridge'] ? 'current' : 'legacy',
    appConfig: { 'qa-enabled': false },
    features: { ...(options.offline && OFFLINE), ...options.features },
  });
  if (letters !== 1) await enlargeLetters(page, letters);

  /** Soft hyphens stand in words that may have to break, and nobody types them. */
  const lookAround = async () => {
    const seen = await page.evaluate(lookAtPhone);
    return { ...seen, targets: seen.targets.map((one) => ({ ...one, name: clean(one.name) })) };
  };
  const getTop = () => page.locator('iframe[name="calendar"], iframe[name^="popup"]').last().contentFrame();
  async function find(what: string | Point, nth = 0): Promise<Point> {
    if (typeof what !== 'string') return what;
    for (let tries = 0; tries < 50; tries++) {
      const { targets } = await lookAround();
      const exact = targets.filter(({ name }) => name === what);
      const found = (exact.length > 0 ? exact : targets.filter(({ name }) => name.includes(what)))[nth];
      if (found) return found;
      await wait(100);
    }
    throw new Error(`Nothing that could be tapped is called "${what}"`);
  }

  const tools = {
    page,
    phone,
    host,
    wait,
    setZone,
    getTop,
    drag: (from: Point, to: Point, stepMs = 16) => drag(page, from, to, { steps: 12, stepMs }),
    swipe: (direction: 'left' | 'right' | 'up' | 'down') => swipe(page, direction),
    async look(): Promise<string> {
      const { view, screen, dialogs, state, targets } = await lookAround();
      const words = clean(await getTop().locator('body').innerText({ timeout: 2000 }).catch(String));
      const taps = targets.map(({ name, x, y }) => `${name} @${Math.round(x)},${Math.round(y)}`);
      return [
        `${view} ${screen} ${state} ${dialogs.join(' | ')}`,
        `taps: ${taps.join(' · ')}`,
        `text: ${words}`,
        ...errors.splice(0).map((error) => `error in the page: ${error}`),
      ]
        .map((line) => line.replace(/\s+/g, ' '))
        .join('\n');
    },
    async shot(path = `${folder}/shot.png`): Promise<string> {
      await page.screenshot({ path, scale: 'css' });
      return path;
    },
    async tap(what: string | Point, nth?: number): Promise<void> {
      const { x, y } = await find(what, nth);
      await page.touchscreen.tap(x, y);
      await wait(400);
    },
    /** Into the field that was tapped, over what stands there. */
    async type(words: string): Promise<void> {
      await page.keyboard.press('Control+A');
      await page.keyboard.insertText(words);
    },
    /** A date, a time or a choice; `share` (0 to 1) says which. */
    async pick(what: string, share: number): Promise<void> {
      const { view } = await page.evaluate(lookAtPhone);
      await page.evaluate(pickValue, { view, share, ...(await find(what)) });
    },
    back: () => phone.pressBack(),
    /** The app is ended and started again. */
    restart: () => phone.open(),
    async loseNetwork(): Promise<void> {
      for (const fault of noNetwork) await host.fail(fault);
    },
    /** Everything works again, and the app says so. */
    async repair(): Promise<void> {
      await host.repair();
      await tools.poll();
    },
    poll: () =>
      phone.getCalendarFrame().evaluate(() => {
        window.dispatchEvent(new Event('online'));
        window.hostView?.deliver('Poll');
      }),
    end(): void {
      server.kill();
      void browser.close().finally(() => process.exit());
    },
  };

  async function obey(order: IncomingMessage): Promise<string> {
    clearTimeout(idle);
    idle = setTimeout(tools.end, IDLE_MS);
    const answer = await new AsyncFunction(...Object.keys(tools), await text(order))(...Object.values(tools));
    return typeof answer === 'string' ? answer : (JSON.stringify(answer, null, 1) ?? 'done');
  }

  await phone.open();
  let idle = setTimeout(tools.end, IDLE_MS);
  const ear = createServer((order, response) => {
    void obey(order)
      .catch(String)
      .then((answer) => response.end(answer));
  });
  return new Promise((resolve) => {
    ear.listen(0, '127.0.0.1', () => resolve((ear.address() as AddressInfo).port));
  });
}

function wait(ms: number): Promise<void> {
  return new Promise((resolve) => {
    setTimeout(resolve, ms);
  });
}
