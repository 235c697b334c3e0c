/*
 * Acts out a random walk through the calendar, one act for each call of step with a fresh Sight of
 * the phone. The Sight gives the targets, from which weighted choices are built; one is drawn and
 * run as touches, keys, calls to the native app or requests to the host. What is drawn depends on
 * the Dice and on what the walk remembers: the taps so far, the faults switched on and the time
 * spent on one screen. Acts go into the story with the place at which they happened, so step has
 * to set the place before it chooses.
 */
import type { CDPSession, Page } from '@playwright/test';
import type { Dice } from '../../host/offline/random/dice';
import type { NativeApp } from '../../host/phone/native-app';
import { parts, usualFaults } from '../../host/phone/panel/usual-faults';
import { getEditRoute, type ServerEvent } from '../event-pages/server-events';
import { TEST_NOW } from '../support/calendar-test';
import type { Point } from '../support/gestures';
import type { TestHost } from '../support/native-host';
import { pickValue, type Sight, type Target } from './look-at-phone';
import type { SlowAnswers } from './slow-answers';

const DAY_MS = 86_400_000;
/**
 * A limit on faults switched on since the last repair, counted by title.
 */
const MOST_FAULTS = 3;

/** Without the remote keys two boot scripts throw, on purpose. */
const faults = Object.entries(usualFaults).filter(([title]) => title !== 'No remote keys');

/**
 * Besides plain words there are a malformed percent escape, markup, a joined emoji, right-to-left
 * text, a lone space and 1170 characters in one go.
 */
const texts = [
  'Обед',
  'ол',
  'oleg@korvalo.example',
  'guest@example.com, not an address;',
  'https://example.com/calendar.ics',
  '<img src=x onerror=alert(1)> %E0% "\\',
  '👩‍👩‍👧 שלום',
  ' ',
  '0',
  '12',
  '99999999999',
  'очень длинно '.repeat(90),
];

/** Where links and notifications lead; no tap does to some of these. */
const links = [
  '/create',
  '/create?title=Обед',
  '/inbox',
  '/updates',
  '/week/2027/3/17',
  '/day/2027/3/28',
  '/year/2027/3/17',
  `/mlevents/${TEST_NOW}`,
  `/templateEvents/${TEST_NOW}`,
  '/tutorial',
  '/publicCalendars',
  '/calendars',
  '/calendar/create',
  '/calendar/importLink',
  '/settings',
  '/draft',
  '/congratulations',
  '/calcVacation',
  '/404',
];

/** A method of the native app, with its arguments. */
type PhoneCall = [keyof NativeApp, ...unknown[]];

/** A person without a plan, in a phone to which things happen. */
export class Walker {
  /** What was done, for the report of a failure. */
  readonly story: string[] = [];
  /**
   * Kept for the whole walk, so a place visited again goes on with its old counts.
   */
  private readonly tapCounts = new Map<string, number>();
  private faultCount = 0;
  private place = '';
  /**
   * Steps in a row on one screen, 0 for the first. Dialogs that open or close do not start it
   * anew.
   */
  private stay = { screen: '', steps: 0 };

  constructor(
    private readonly page: Page,
    private readonly touch: CDPSession,
    private readonly host: TestHost,
    private readonly dice: Dice,
    private readonly answers: SlowAnswers,
    /** Those of which notifications may come. */
    private readonly events: readonly ServerEvent[],
  ) {}

  step(sight: Sight): Promise<void> {
    this.place = [sight.screen, ...sight.dialogs].join(' › ');
    this.stay = { screen: sight.screen, steps: this.stay.screen === sight.screen ? this.stay.steps + 1 : 0 };
    // Without it half of the walk is spent on the pages of events, to which most taps lead.
    const boredom = Math.max(0, this.stay.steps - 15);
    // Native targets are kept apart because they can lie over the page and need a weight of their
    // own.
    const own = sight.targets.filter(({ isNative }) => !isNative);
    const native = sight.targets.filter(({ isNative }) => isNative);
    const fields = own.filter(({ kind }) => kind === 'text');
    // Where the page offers nothing, the native side is in front: a menu, an alert, another screen.
    const nativeWeight = own.length > 0 ? 7 : 60;
    // Weights are relative and need not add up to 100. A page with a field, no native targets,
    // faults or held answers gives 94.5, so a tap on it comes up in 59% of steps. At 25 steps of
    // stay boredom is 10: back rises from 4 to 14 and links from 2 to 12. A weight of 0 rules a
    // choice out, which keeps empty lists away from use and pick. The choices are functions, so
    // only the drawn one acts or rolls further dice.
    const choices: [number, () => Promise<void>][] = [
      [own.length > 0 ? 56 : 0, () => this.use(own, sight.view)],
      [native.length > 0 ? nativeWeight : 0, () => this.use(native, sight.view)],
      [fields.length > 0 ? 8 : 0, () => this.type(this.dice.pick(fields))],
      [2, () => this.tap({ ...this.getPoint(), name: 'anywhere' })],
      [12, () => this.swipe()],
      [4 + boredom, () => this.tell('back', ['pressBack'])],
      [4, () => this.sendMessage(sight.view)],
      [2 + boredom, () => this.followLink(sight.view)],
      [2 + this.faultCount, () => this.switchFault()],
      [2, () => this.holdAnswers()],
      [2 * this.answers.count, () => this.deliverAnswer()],
      [1, () => this.notify(sight.view)],
      [1, () => this.letOthersAct()],
      [0.5, () => this.tell('reload', ['reload', sight.view])],
      [sight.screen === 'the native app' ? 30 : 0, () => this.tell('calendar tab', ['openTab', 'calendar'])],
    ];
    return this.weigh(choices)();
  }

  async repair(): Promise<void> {
    this.note('all faults off');
    this.faultCount = 0;
    await this.host.repair();
  }

  /** What has been tapped least comes first: that is what leads into the corners. */
  private async use(targets: Target[], view: string): Promise<void> {
    // Digits are dropped so that the days of a month, say, share one count instead of each looking
    // new.
    const getKey = ({ name }: Target) => `${this.place} ${name.replace(/\d+/g, '')}`;
    const getCount = (target: Target) => this.tapCounts.get(getKey(target)) ?? 0;
    // The weight falls with the square of the count: 1 when untapped, 1/4 after one tap, 1/9 after
    // two.
    const target = this.weigh(targets.map((each) => [1 / (1 + getCount(each)) ** 2, each]));
    this.tapCounts.set(getKey(target), getCount(target) + 1);
    if (target.kind !== 'picker') return this.tap(target);
    const share = this.dice.below(1000) / 1000;
    this.note(`pick ${share} of "${target.name}"`);
    // A picker gets its value by script in the page, as a share of its range from 0 to 0.999, not
    // by touch.
    await this.page.evaluate(pickValue, { view, x: target.x, y: target.y, share });
  }

  private async tap({ x, y, name }: Point & { name: string }): Promise<void> {
    const isDouble = this.dice.percent(12);
    this.note(`${isDouble ? 'double tap' : 'tap'} "${name}" at ${Math.round(x)},${Math.round(y)}`);
    await this.stroke([{ x, y }]);
    if (isDouble) await this.stroke([{ x, y }]);
  }

  private async type({ x, y, name }: Target): Promise<void> {
    const text = this.dice.pick(texts);
    const key = this.dice.pick(['Enter', 'Backspace', 'End', 'End']);
    this.note(`type "${text.slice(0, 40)}" and ${key} in "${name}"`);
    await this.stroke([{ x, y }]);
    // Without this the text joins what the field already holds; with it the old text is replaced.
    if (this.dice.percent(40)) await this.page.keyboard.press('Control+A');
    // This inserts the text without key events; the single press afterwards brings real ones.
    await this.page.keyboard.insertText(text);
    await this.page.keyboard.press(key);
  }

  private async swipe(): Promise<void> {
    const { x, y } = this.getPoint();
    const [right, down] = this.dice.pick([
      [-250, 0],
      [250, 0],
      [0, -350],
      [0, -350],
      [0, 350],
      [-120, -120],
    ] as const);
    const end = this.dice.percent(10) ? 'touchCancel' : 'touchEnd';
    this.note(`swipe by ${right},${down} through ${x},${y}, ${end}`);
    // The path is centred on the point: from x 200 a swipe by -250 goes through 325, 250, 150 and
    // 75.
    const points = [-0.5, -0.2, 0.2, 0.5].map((share) => ({ x: x + right * share, y: y + down * share }));
    await this.stroke(points, end);
  }

  private sendMessage(view: string): Promise<void> {
    // From 20 days before the test's now to 39 days after it.
    const moment = TEST_NOW + (this.dice.below(60) - 20) * DAY_MS;
    const call = this.dice.pick<PhoneCall>([
      ['setTheme', 'dark'],
      ['setTheme', 'light'],
      ['pickDate', view, new Date(moment)],
      ['deliver', view, 'Poll'],
      ['deliver', view, 'Poll'],
      ['deliver', view, 'TabPressed'],
      ['deliver', view, 'ToggleSidebar'],
      ['deliver', view, 'OpenAgendaView', moment],
      ['deliver', view, 'OpenDayView', moment],
      ['deliver', view, 'OpenEventView', { uid: 'gone', calendar: 'gone' }],
      ['deliver', view, 'SetBgColor', '#f3eee4'],
      ['deliver', view, 'Ping'],
      ['deliver', view, 'SetOauthToken', `${this.host.session}.${'0'.repeat(24)}`],
      ['deliver', view, 'SetOauthTokenFailed'],
      ['deliver', view, 'AttachmentsStatus', { files: [] }],
    ]);
    return this.tell(JSON.stringify(call), call);
  }

  private followLink(view: string): Promise<void> {
    const link = this.dice.pick(links);
    return this.tell(`link ${link}`, ['steer', view, link]);
  }

  /** The user taps a notification of an event, which the app may open in two ways. */
  private notify(view: string): Promise<void> {
    const event = this.dice.pick(this.events);
    // The event and the payload spell this field differently, so it is renamed here.
    const { uid, calendar, recurrenceID: recurrenceId } = event;
    const payload = { uid, calendar: calendar.uid, recurrenceId };
    return this.dice.percent(50)
      ? this.tell(`notification of "${event.title}"`, ['deliver', view, 'OpenEventView', payload])
      : this.tell(`link to "${event.title}"`, ['steer', view, getEditRoute(event)]);
  }

  private async holdAnswers(): Promise<void> {
    this.note(this.answers.toggle() ? 'answers are held back' : 'answers arrive again');
  }

  private async deliverAnswer(): Promise<void> {
    this.note('one of the answers arrives');
    await this.answers.deliverOne();
  }

  private async switchFault(): Promise<void> {
    // The chance of a repair grows with the faults: none at 0, a third at 1, two thirds at 2,
    // certain at 3. The count therefore never passes MOST_FAULTS.
    if (this.dice.below(MOST_FAULTS) < this.faultCount) return this.repair();
    // A network that is gone or slow is what happens most.
    const [title, list] = this.dice.pick(this.dice.percent(35) ? faults.slice(0, 4) : faults);
    this.note(`fault "${title}"`);
    this.faultCount += 1;
    for (const fault of list) await this.host.fail(fault);
  }

  private async letOthersAct(): Promise<void> {
    const path = this.dice.pick([
      'refused-tokens',
      ...Object.keys(parts).map((part) => `calendar/play/${part}`),
    ]);
    this.note(path);
    await this.page.request.post(`/host/control/${path}`, { data: {} });
  }

  private async tell(what: string, call: PhoneCall): Promise<void> {
    this.note(what);
    // The function runs in the page and sees nothing of this scope, so the call goes in as an
    // argument. Calling through the object keeps its this.
    await this.page.evaluate(([name, ...args]) => Object(window.hostPhone)[name](...args), call);
  }

  /**
   * One finger: the first point touches down, the others move it. A single point makes a tap. Each
   * event is awaited, which keeps them in order.
   */
  private async stroke(points: Point[], end: 'touchEnd' | 'touchCancel' = 'touchEnd'): Promise<void> {
    for (const [index, point] of points.entries()) {
      const type = index === 0 ? 'touchStart' : 'touchMove';
      await this.touch.send('Input.dispatchTouchEvent', { type, touchPoints: [point] });
    }
    // The protocol wants no touch points in an event that ends or cancels a touch.
    await this.touch.send('Input.dispatchTouchEvent', { type: end, touchPoints: [] });
  }

  /** Far enough from the edges for a swipe through it. */
  private getPoint(): Point {
    // With x from 130 to 279 and y from 240 to 569, the longest swipes stay within 5 to 404 and 65
    // to 744.
    return { x: 130 + this.dice.below(150), y: 240 + this.dice.below(330) };
  }

  private weigh<T>(choices: [weight: number, choice: T][]): T {
    const sum = choices.reduce((total, [weight]) => total + weight, 0);
    let left = (this.dice.below(1e6) / 1e6) * sum;
    for (const [weight, choice] of choices) {
      // With weights 2, 0 and 3 and a start of 2.5, the first leaves 0.5, the second changes
      // nothing and the third is chosen. Only an empty list, or one of zeros, reaches the error.
      left -= weight;
      if (left < 0) return choice;
    }
    throw new Error('Nothing to choose from');
  }

  private note(what: string): void {
    this.story.push(`${this.place}: ${what}`);
  }
}
