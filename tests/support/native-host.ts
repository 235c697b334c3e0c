import type { Page, Request } from '@playwright/test';
import { readPopupAddress } from '../../host/bridge/popup-address';
import type { SeedOptions } from '../../host/calendar/seed/seed-world';
import type { Fault } from '../../host/server/faults/faults';
import type { SessionSettings } from '../../host/server/host-context';
import type { JournalEntry } from '../../host/server/journal';
import type { CalendarRecord, EventRecord } from '../../src/offline/backend';

type Entry<Kind extends JournalEntry['kind']> = Extract<JournalEntry, { kind: Kind }>;

/** A toast takes its button along after six seconds, in which a busy machine may not get to it. */
const PATIENT_FEATURES = { 'notify-stack-auto-hide-delay': 20_000 };

/** The native side and the servers as one test has them: a session of its own, so that tests run side by side. */
export class TestHost {
  constructor(
    private readonly page: Page,
    readonly session: string,
  ) {}

  get email(): string {
    return `${this.session}@korvalo.example`;
  }

  /** Settings take effect when the page loads next. */
  async change(settings: Partial<SessionSettings>): Promise<void> {
    const features = settings.features && { ...PATIENT_FEATURES, ...settings.features };
    await this.page.request.patch('/host/control/settings', { data: { ...settings, features } });
  }

  /** Sows the sample data anew, around another moment or for a user in another zone. */
  async seed(options: Partial<SeedOptions>): Promise<void> {
    await this.page.request.post('/host/control/calendar/seed', { data: options });
  }

  async fail(fault: Fault): Promise<void> {
    await this.page.request.post('/host/control/faults', { data: fault });
  }

  /**
   * Keeps an operation of the calendar API from the server until the returned function is called. For a look at
   * the page meanwhile: a delay might be over before a busy machine has looked.
   */
  hold(operation: string): Promise<() => void> {
    const isMeant = (request: Request) => request.postDataJSON().operationName === operation;
    return this.holdRequests('**/calendar/graphql', isMeant);
  }

  /** The same for requests to another server. */
  async holdRequests(url: string, isMeant: (request: Request) => boolean = () => true): Promise<() => void> {
    let release!: () => void;
    const released = new Promise<void>((resolve) => {
      release = resolve;
    });
    await this.page.route(url, async (route) => {
      if (isMeant(route.request())) await released;
      await route.fallback();
    });
    return release;
  }

  /** Ends every fault. */
  async repair(): Promise<void> {
    await this.page.request.delete('/host/control/faults');
  }

  async read<Kind extends JournalEntry['kind']>(kind: Kind): Promise<Entry<Kind>[]> {
    await this.settle();
    const response = await this.page.request.get(`/host/control/journal/${kind}`);
    return response.json();
  }

  /** What the page and the phone's web views have said may still be on its way to the server. */
  private async settle(): Promise<void> {
    const frames = this.page
      .context()
      .pages()
      .flatMap((page) => page.frames());
    await Promise.all(
      frames.map((frame) =>
        // One that is just being left or loaded anew says its last words by itself.
        frame.evaluate(() => window.hostView?.settled()).catch(() => undefined),
      ),
    );
  }

  /** Messages over the bridge: `out` are the page's, `in` the native side's. */
  async getMessages(direction: 'in' | 'out'): Promise<Entry<'message'>[]> {
    return (await this.read('message')).filter((message) => message.direction === direction);
  }

  /** What the page and its host have told each other last, a line each. */
  async readTalk(): Promise<string> {
    const requests = (await this.read('request')).map(({ at, name, status, tookMs }) => ({
      at,
      line: `${name} ${status} after ${Math.round(tookMs)} ms`,
    }));
    const messages = (await this.read('message'))
      .filter(({ name }) => name !== 'SendLog')
      .map(({ at, direction, name }) => ({ at, line: `${direction === 'in' ? '<' : '>'} ${name}` }));
    return [...requests, ...messages]
      .sort((one, other) => one.at - other.at)
      .slice(-80)
      .map(({ at, line }) => `${new Date(at).toISOString().slice(11, 23)} ${line}`)
      .join('\n');
  }

  /** The lines of the native log. */
  async getLog(): Promise<string[]> {
    return (await this.getMessages('out'))
      .filter(({ name }) => name === 'SendLog')
      .map(({ args }) => String(args[0]));
  }

  /** Sends the page a message of the native side. */
  async deliver(type: string, payload?: unknown, page = this.page): Promise<void> {
    await page.evaluate(([name, value]) => window.hostView?.deliver(String(name), value), [type, payload]);
  }

  /** Taps something that the page had drawn natively: the `value` of its action. */
  async tap(action: string, ...args: unknown[]): Promise<void> {
    await this.page.evaluate(([name, values]) => window.hostView?.callRouter(name, ...values), [
      action,
      args,
    ] as const);
  }

  /** What the page keeps with the native app, by key. */
  async getStore(): Promise<Record<string, string>> {
    await this.settle();
    return (await this.page.request.get('/host/control/store')).json();
  }

  async store(texts: Record<string, string>): Promise<void> {
    await this.page.request.put('/host/control/store', { data: texts });
  }

  /** Runs an operation of the calendar API for the user on another device, or for somebody else. */
  async runElsewhere<Data>(query: string, variables: object = {}, email = this.email): Promise<Data> {
    const address = `/host/control/calendar/as/${email}`;
    const response = await this.page.request.post(address, { data: { query, variables } });
    const { data, errors } = await response.json();
    if (errors?.length) throw new Error(errors[0].message);
    return data;
  }

  /** All that the calendar's server keeps, by the people's addresses, or what it keeps of one of them. */
  async readRecords(
    email = '',
  ): Promise<Record<string, { calendars: CalendarRecord[]; events: EventRecord[] }>> {
    return (await this.page.request.get('/host/control/calendar', { params: { email } })).json();
  }

  /** Opens the web view that the page's last "OpenPopup" asked for, over the page. */
  async openPopup(): Promise<Page> {
    const asked = (await this.getMessages('out')).filter(({ name }) => name === 'OpenPopup').pop();
    const target = readPopupAddress(String(asked?.args[0]), new URL(this.page.url()).origin);
    if (target.kind !== 'page') throw new Error(`Not a page of the calendar: ${asked?.args[0]}`);
    await this.page.evaluate(() => window.hostView?.setHidden(true));
    const popup = await this.page.context().newPage();
    await popup.goto(target.path);
    return popup;
  }

  /** The native app's part after "ClosePopup". */
  async closePopup(popup: Page): Promise<void> {
    await popup.close();
    await this.page.evaluate(() => window.hostView?.setHidden(false));
    await this.deliver('Poll');
  }
}
