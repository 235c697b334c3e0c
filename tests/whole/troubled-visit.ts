import type { Browser, BrowserContext, Page } from '@playwright/test';
import { TEST_NOW } from '../support/calendar-test';
import { TestHost } from '../support/native-host';
import { PATIENCE_MS } from '../support/patience';
import { HastyPerson, isDone, type Step } from './hasty-person';
import { PageClock } from './page-clock';
import { NETWORK, RequestTrouble, type TroubleKind } from './request-trouble';
import type { Stop } from './tour';

/** Forms open in the page itself, and what it shows comes from the server: offline mode has tests of its own. */
const FEATURES = {
  'open-in-new-webview-enabled': false,
  'foundation-enabled': false,
  'ww-enabled': false,
  'events-prefetching-config': { enabled: false },
  'calendars-prefetching-config': { enabled: false },
  // A hint lies over the rows of the form until somebody taps it.
  'event-note-promo': { enable: false },
};
const TROUBLE_MS = 20_000;
/** Within this time after the trouble everything has to be well again. */
const GRACE_MS = 15_000;
/** So long a person waits before pressing once more. */
const HESITATION_MS = 5000;

export interface Scene {
  /** Without one it is the start itself. */
  stop?: Stop;
  isNewcomer?: boolean;
  features?: Record<string, unknown>;
}

export interface Case {
  request: string;
  kind: TroubleKind;
  /** At the next start, not in the visit. */
  isLater?: boolean;
}

/** What a visit leads to, as far as people can tell. */
export interface Outcome {
  steps: Step[];
  requests: { name: string; isChange: boolean; isOfStart: boolean }[];
  /** The keys of what the native app was given to keep. */
  stored: string[];
  /** The server after the visit, and the screens in their order. */
  sights: Record<string, string[]>;
}

const NEW_EVENT: Step[] = [
  { act: 'type', control: 'Название' },
  { act: 'press', control: 'Сохранить' },
];

class Fault extends Error {}

/** Runs in the page. */
function setOnline(isOnline: boolean): void {
  Object.defineProperty(navigator, 'onLine', { configurable: true, get: () => isOnline });
  window.dispatchEvent(new Event(isOnline ? 'online' : 'offline'));
}

/** One visit to the calendar, during which one request is in trouble. */
export class TroubledVisit {
  private readonly session = `h-${Math.random().toString(36).slice(2)}`;
  private readonly requests = new RequestTrouble();
  private readonly outcome: Outcome;
  private context!: BrowserContext;
  private page!: Page;
  private host!: TestHost;
  private clock!: PageClock;
  private person!: HastyPerson;
  private endOfTrouble = 0;
  private hasInsisted = false;
  private lastStep: Step | undefined;

  constructor(
    private readonly browser: Browser,
    private readonly baseURL: string,
    private readonly scene: Scene,
    private readonly trouble?: Case,
    private readonly expected?: Outcome,
  ) {
    this.outcome = { steps: [], requests: [], stored: [], sights: {} };
  }

  async run(): Promise<{ outcome: Outcome; fault?: string }> {
    await this.begin();
    try {
      await this.visit();
      return { outcome: this.outcome };
    } catch (error) {
      if (error instanceof Fault) return { outcome: this.outcome, fault: error.message };
      throw error;
    } finally {
      await this.clock.stop();
      await this.page.request.post('/host/control/reset');
      await this.context.close();
    }
  }

  private async begin(): Promise<void> {
    const { baseURL, session } = this;
    this.context = await this.browser.newContext({ reducedMotion: 'reduce' });
    await this.context.addCookies([{ name: 'host-session', value: session, url: baseURL }]);
    this.page = await this.context.newPage();
    this.page.setDefaultTimeout(PATIENCE_MS);
    this.host = new TestHost(this.page, session);
    await this.host.change({ profile: 'full', features: { ...FEATURES, ...this.scene.features } });
    if (this.scene.isNewcomer) await this.host.fail({ kind: 'no-account' });
    await this.requests.watch(this.page);
    this.clock = new PageClock(this.page, () => this.requests.isBusy());
    this.person = new HastyPerson(this.page, this.clock);
    await this.clock.start(TEST_NOW);
  }

  private async visit(): Promise<void> {
    const { scene, trouble, expected, outcome, requests, clock, person } = this;
    const isLater = trouble?.isLater;
    if (scene.stop) {
      await this.page.goto('/');
      await clock.pass(3000);
    }
    const startRequests = [...requests.seen.keys()];
    requests.seen.clear();
    const storedBefore = await this.host.getStore();
    if (!isLater) await this.beginTrouble();
    await this.open();
    if (expected) {
      await this.follow(expected.steps);
    } else {
      await person.explore();
      outcome.steps = person.steps;
      outcome.requests = [...requests.seen].map(([name, isChange]) => ({
        name,
        isChange,
        isOfStart: !scene.stop || startRequests.includes(name),
      }));
    }
    if (!isLater && !(await this.isHit())) return;
    // Some wait for the answer, and some leave at once.
    const isLeft = trouble?.kind === 'held' && !isLater && scene.stop !== undefined;
    if (isLeft) await this.leave();
    await this.awaitEnd();
    await this.compare('server', () => this.readServer());
    if (!isLeft) {
      await this.compare('screen', () => this.readScreen());
      if (scene.stop) await this.leave();
    }
    // A form closes once it knows that it is saved.
    await clock.pass(1000);
    await this.open();
    await this.compare('screen, opened again', () => this.readScreen());

    const stored = await this.host.getStore();
    const changed = Object.keys(stored).filter((key) => stored[key] !== storedBefore[key]);
    outcome.stored = changed.map((key) => key.replace(this.host.email, 'EMAIL'));

    await this.goTo('/');
    await clock.pass(500);
    // Some screens open with a change in them.
    const leave = this.page.getByRole('button', { name: 'Уйти' });
    if (await leave.isVisible()) await leave.click();
    await clock.pass(500);
    await this.goTo('/create');
    await this.follow(NEW_EVENT);
    await this.compare('server with a new event', () => this.readServer());

    if (isLater) await this.beginTrouble();
    await this.startAnew();
    if (isLater) await this.awaitEnd();
    await this.compare('next start', () => this.readScreen());
    if (!isLater) return;
    await this.startAnew();
    await this.compare('next start', () => this.readScreen());
  }

  private async follow(steps: readonly Step[]): Promise<void> {
    for (const step of steps) {
      await this.person.hesitate();
      if (!(await this.until(() => this.person.perform(step))))
        throw new Fault(`never can ${step.act} "${step.control}"`);
      this.lastStep = step;
    }
  }

  private async leave(): Promise<void> {
    await this.host.deliver('BackPressed');
    await this.clock.pass(1000);
    // Nobody gives up what they have just saved.
    const stay = this.page.getByRole('button', { name: 'Остаться' });
    if (await stay.isVisible()) await stay.click();
  }

  /** Where a way through other screens has led nowhere, it is gone once more after the trouble. */
  private async open(): Promise<void> {
    const { host, page, scene } = this;
    if (!scene.stop) return void (await page.goto('/', { waitUntil: 'commit' }));
    const tour = { root: page, host, goTo: (route: string) => this.goTo(route) };
    if (await scene.stop(tour).then(...isDone)) return;
    await this.awaitEnd();
    await scene.stop(tour).catch(() => undefined);
  }

  private async startAnew(): Promise<void> {
    await this.page.goto('about:blank');
    await this.page.goto('/', { waitUntil: 'commit' });
  }

  private async goTo(route: string): Promise<void> {
    await this.page.evaluate((hash) => void location.assign(`#${hash}`), route);
  }

  private async beginTrouble(): Promise<void> {
    const { clock, page, requests, trouble } = this;
    this.endOfTrouble = clock.nowMs + TROUBLE_MS;
    if (!trouble) return;
    requests.begin(trouble.request, trouble.kind);
    // A phone knows when it has lost its network; not when nothing comes through it.
    const isKnown = trouble.request === NETWORK && trouble.kind === 'lost';
    const later = isKnown && (await page.addInitScript(setOnline, false));
    if (isKnown) await page.evaluate(setOnline, false);
    void clock.pass(TROUBLE_MS).then(async () => {
      requests.end();
      if (!later) return;
      await later.dispose();
      await page.evaluate(setOnline, true);
    });
  }

  private async isHit(): Promise<boolean> {
    return !this.trouble || this.clock.until(async () => this.requests.hits > 0, this.endOfTrouble);
  }

  private async awaitEnd(): Promise<void> {
    // Nothing changes any more when nobody is in trouble.
    if (this.trouble) await this.clock.pass(this.endOfTrouble - this.clock.nowMs);
    else await this.clock.pass(3000);
  }

  private async compare(what: string, read: () => Promise<string[]>): Promise<void> {
    const expected = this.expected?.sights[what];
    if (!expected) {
      await this.clock.pass(3000);
      this.outcome.sights[what] = await read();
      return;
    }
    let found: string[] = [];
    const isSame = async () => {
      found = await read().catch(() => []);
      return found.join('\n') === expected.join('\n');
    };
    if (await this.until(isSame)) return;
    const without = (list: string[], others: string[]) => {
      const left = [...others];
      return list
        .filter((line) => !left.includes(line) || !left.splice(left.indexOf(line), 1))
        .slice(0, 12)
        .map((line) => line.slice(0, 100));
    };
    throw new Fault(
      `${what}: missing [${without(expected, found).join(' | ')}], odd [${without(found, expected).join(' | ')}]`,
    );
  }

  /** Tries until some time after the trouble, and presses once more when it takes long. */
  private async until(isTrue: () => Promise<boolean>): Promise<boolean> {
    const since = Math.max(this.clock.nowMs, this.endOfTrouble);
    let [isMet, hasPressed] = [false, false];
    await this.clock.until(async () => {
      isMet = await isTrue();
      if (!isMet && !this.hasInsisted && this.trouble && this.clock.nowMs > since + HESITATION_MS) {
        hasPressed = await this.person.insist(this.lastStep);
        this.hasInsisted = hasPressed;
      }
      return isMet || hasPressed;
    }, since + GRACE_MS);
    if (!hasPressed) return isMet;
    await this.person.hesitate();
    // On a busy machine the page's clock is far ahead when the button has been pressed at last.
    return this.clock.until(isTrue, this.clock.nowMs + GRACE_MS - HESITATION_MS);
  }

  /** Everybody's calendars and events, a line for each field. */
  private async readServer(): Promise<string[]> {
    const ids = /^(etag|updatedAt|uid|oid|shid|calendarID|toTs|fromTs|__createdInOffline)$/;
    const people = await this.host.readRecords();
    const faults = await (await this.page.request.get('/host/control/faults')).json();
    const records = Object.values(people).flatMap((person) => Object.values(person).flat());
    const lines = records.flatMap((record) =>
      Object.entries(record)
        .filter(([field]) => !ids.test(field))
        .map(([field, value]) => {
          const text = JSON.stringify(value, (key, part) => (ids.test(key) ? undefined : part));
          return `${record.title} ${String('from' in record ? record.from : '').slice(0, 10)}: ${field}=${text}`;
        }),
    );
    const texts = [...lines, `accounts to come: ${faults.length}`];
    return texts.map((line) => this.clean(line)).sort();
  }

  private async readScreen(): Promise<string[]> {
    const texts = await this.page.locator('main, [role=dialog], [role=alertdialog]').allInnerTexts();
    const values = await this.page
      .locator('input, textarea')
      .evaluateAll((fields: HTMLInputElement[]) =>
        fields.map(({ type, checked, value }) => (/check|radio/.test(type) ? `${checked}` : value)),
      );
    const lines = [...texts.flatMap((text) => text.split('\n')), ...values];
    // Two events of one hour stand in any order.
    return lines
      .map((line) => this.clean(line.trim()))
      .filter(Boolean)
      .sort();
  }

  private clean(text: string): string {
    return text
      .replaceAll(this.session, 'ME')
      .replace(/[0-9A-F]{12,}|(?<=\/public\/|"shareID":")[\w/]+/g, '#');
  }
}
