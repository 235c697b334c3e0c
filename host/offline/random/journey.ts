/*
 * Plays one random journey from a seed and gives its story with the faults found in it. Tabs on
 * one shared device make changes over a network that fails, while other changes go straight to the
 * server. First come the random steps, then a good network and a wait until device and server
 * agree, and last the judges read the story. The methods meet in the device object, whose network,
 * silence and disk they alter, and in the story, which has to record whatever the judges need.
 * Faults are collected and not thrown, so a journey goes on after the first.
 */
import { join } from 'node:path';
import { print } from '@apollo/client/utilities';
import { getRefusalType } from '@/client/http';
import { sleep } from '@/foundation/async';
import { toError } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import { createSharedFlag } from '@/offline/layer/testing';
import { createLocalLocks } from '@/storage/db';
import { runSql } from '../../calendar/world/sql';
import { createSqlHandler } from '../../sql';
import type { Change, Occurrence } from './calendar-model';
import { Dice } from './dice';
import { inventChange, inventEvent } from './invent-change';
import { findUnsentEvents, judge, toLines } from './judge';
import { type Device, MortalTab, SYNC_INTERVAL_MS } from './mortal-tab';
import { openRecordedServer, type RecordedServer, readChangeId } from './recorded-server';
import { COLLEAGUE, toMutation, USER } from './requests';
import { Story } from './story';
import { UnreliableNetwork } from './unreliable-network';

const STEPS = 16;
/**
 * 200 stands twice and so comes twice as often as the others.
 */
const PAUSES_MS = [0, 5, 30, 200, 200, 1000, 3000, 12_000];
/** With a good network, all has to be well after so many rounds of the sync. Each change may hang for a minute before. */
const MOST_ROUNDS = 15;
/** After so long without its database a screen may show what the server has. */
const PATIENCE_MS = 15_000;

/** A person with one phone, a bad network and a colleague, for a few minutes. */
class Journey {
  readonly faults: string[] = [];
  private readonly opened: MortalTab[] = [];
  /**
   * Shared by the tabs and by what is made elsewhere, so that an id names one change in the whole
   * story. It is raised before use: the first change is 1, and 0 stays free.
   */
  private lastId = 0;

  constructor(
    private readonly device: Device,
    private readonly server: RecordedServer,
    private readonly story: Story,
  ) {}

  /**
   * Tabs that have ended stay in the opened list, since their place there is their name in the
   * story.
   */
  private get tabs(): MortalTab[] {
    return this.opened.filter(({ isAlive }) => isAlive);
  }

  async travel(): Promise<void> {
    const { dice, network, isOfflineFirst } = this.device;
    // Both events go to the server before a tab opens, so the device has something to fetch.
    await this.makeElsewhere(inventEvent(dice, ++this.lastId), USER);
    await this.makeElsewhere(inventEvent(dice, ++this.lastId, true), COLLEAGUE);
    this.openTab();
    if (dice.percent(80)) await sleep(10_000);
    network.mishaps = dice.pick([0, 15, 40, 75]);
    this.story.add({ what: 'note', text: `offline first: ${isOfflineFirst}, mishaps: ${network.mishaps}%` });

    for (let step = 0; step < STEPS; step += 1) {
      if (this.tabs.length === 0) this.openTab();
      const roll = dice.below(100);
      // Not awaited: the next steps may take the network, the database or the tab away while the
      // change is being made. The bounds add up, so 50 in 100 rolls come here and 7 go to the
      // trouble. A roll of 95 opens a second tab if one is alive, but dooms one of two, so a
      // journey has at most two at a time.
      if (roll < 50) void this.change(dice.pick(this.tabs));
      else if (roll < 57) this.switchTrouble();
      else if (roll < 72) this.switchNetwork(!network.isUp);
      else if (roll < 81) await this.changeElsewhere();
      else if (roll < 84) this.silenceDatabase();
      else if (roll < 87) this.fillDisk();
      else if (roll < 94 || this.tabs.length > 1) this.doom(dice.pick(this.tabs));
      else this.openTab();
      await sleep(dice.pick(PAUSES_MS));
    }
  }

  /** The network is good from now on, and nobody makes any changes. */
  async arrive(): Promise<void> {
    const { network } = this.device;
    network.mishaps = 0;
    this.switchNetwork(true);
    // What the server does not take holds up nothing else, and the person decides what becomes of it.
    await this.settle('while some changes are in trouble');
    // The trouble lasts through the first wait, to see that the other changes get past it. It has
    // to end before the second, which otherwise could accept changes that are still held back.
    await this.endTrouble();
    await this.settle('in the end');
    this.faults.push(...judge(this.story, await this.server.list()));
    for (const tab of this.tabs) tab.endAfter(0);
  }

  private async settle(when: string): Promise<void> {
    // Filled from the start, so that the loop runs at least once. Just the reason from the last
    // round becomes a fault. A round takes 0.61 of an interval and at most one more for the look,
    // so 15 rounds take up to 24.15 intervals.
    let unsettled: string | undefined = 'nothing was looked at';
    for (let round = 0; round < MOST_ROUNDS && unsettled; round += 1) {
      const tab = this.tabs[0] ?? this.openTab();
      // Not in step with the sync, or it might always be met at work.
      await sleep(SYNC_INTERVAL_MS * 0.61);
      // An error counts as unsettled too and leads to another round. The timer is for a look that
      // never answers; the next round takes another tab if this one has ended.
      unsettled = await Promise.race([
        this.findUnsettled(tab).catch(String),
        sleep(SYNC_INTERVAL_MS).then(() => 'the tab is stuck'),
      ]);
    }
    if (unsettled) this.faults.push(`${when} ${unsettled}`);
  }

  private async endTrouble(): Promise<void> {
    const { dice, network } = this.device;
    const tab = this.tabs.find(({ offer }) => offer?.giveUp) ?? this.tabs[0];
    // The patient person needs the trouble gone before the retry. The other one gives up while it
    // is still there, and it ends one interval later.
    const isPatient = dice.percent(50);
    if (isPatient) this.switchTrouble(false);
    if (!tab?.offer?.giveUp) {
      this.switchTrouble(false);
      return;
    }
    // Starts over after each failure, so without the race below it might never come to an end.
    const readQueue = (): ReturnType<typeof tab.page.offline.httpQueueService.getAll> =>
      tab.page.offline.httpQueueService.getAll().catch(readQueue);
    // The page may end under the person's finger.
    const queued = await Promise.race([readQueue(), sleep(SYNC_INTERVAL_MS).then(() => [])]);
    this.story.add({ what: 'note', text: `the person ${isPatient ? 'tries again' : 'gives up'}` });
    if (isPatient) {
      tab.offer.retry?.();
      return;
    }
    // Written before the offer is taken, as the judges go by these entries: a change that was
    // given up need not have reached the server. An entry without a readable id gets 0, which no
    // change has.
    for (const { params } of queued) this.story.add({ what: 'given up', id: readChangeId(params) ?? 0 });
    tab.offer.giveUp();
    await sleep(SYNC_INTERVAL_MS);
    network.trouble = undefined;
  }

  private async findUnsettled(tab: MortalTab): Promise<string | undefined> {
    const { isWaiting, refused, heldBack } = await tab.page.offline.changes.read();
    if (isWaiting || refused.length > 0) return 'changes are still waiting';
    // Changes may be held back only as long as there is trouble, and a tab has to offer a way out
    // of it.
    if (heldBack.count > 0 && !this.device.network.trouble) return 'changes are held back for no reason';
    if (heldBack.count > 0 && !this.tabs.some(({ offer }) => offer?.giveUp))
      return 'nobody says that changes are held back';
    // What the person sees of those is theirs.
    const isShared = ({ uid }: Occurrence) => !heldBack.events.includes(uid);
    // Events that are held back are taken out on both sides. toLines sorts, so the order in which
    // either side lists its days makes no difference.
    const [stored, onServer] = [
      toLines((await tab.look({ 'Calendar-Offline-Only': 1 })).filter(isShared)),
      toLines((await this.server.list()).filter(isShared)),
    ];
    if (this.device.network.underWay > 0 && !this.device.network.trouble) return 'the network never rests';
    if (this.tabs.some(({ page }) => !page.network.isOnline())) return 'a tab shows itself offline';
    return stored === onServer ? undefined : `the device has\n${stored}\nand the server\n${onServer}`;
  }

  /**
   * The judges tell the device's changes from those made elsewhere by the word "tab" at the start,
   * and compare whole names to see whether two changes come from the same tab.
   */
  private nameOf(tab: MortalTab): string {
    return `tab ${this.opened.indexOf(tab) + 1}`;
  }

  private openTab(): MortalTab {
    const tab: MortalTab = new MortalTab(this.device, (notice) =>
      this.story.add({ what: 'told', notice, by: this.nameOf(tab) }),
    );
    this.opened.push(tab);
    this.story.add({ what: 'note', text: `${this.nameOf(tab)} opens` });
    return tab;
  }

  private doom(tab: MortalTab): void {
    const { dice } = this.device;
    // The limit is drawn first, which favours an early end: with 10 the tab has 0 to 9 calls left,
    // and that limit comes in a third of the cases.
    const calls = dice.below(dice.pick([10, 100, 400]));
    this.story.add({ what: 'note', text: `${this.nameOf(tab)} ends after ${calls} calls` });
    tab.endAfter(calls);
  }

  private switchTrouble(isOn = !this.device.network.trouble): void {
    const { network } = this.device;
    // Names the next three ids before they are given out: after change 7 these are 8, 9 and 10.
    if (isOn) network.startTrouble([1, 2, 3].map((step) => this.lastId + step));
    else network.trouble = undefined;
    this.story.add({ what: 'note', text: `trouble: ${JSON.stringify(network.trouble ?? 'none')}` });
  }

  private silenceDatabase(): void {
    const { dice, silence } = this.device;
    const [side, forMs] = [dice.pick(['before', 'after'] as const), dice.pick([3000, 22_000, 45_000])];
    silence[side] = Date.now() + forMs;
    // The length goes into the story because judge.ts works out from it whether a rename was run
    // during the silence.
    this.story.add({ what: 'silence', side, forMs });
  }

  private fillDisk(): void {
    const { dice, disk } = this.device;
    const forMs = dice.pick([100, 3000, 30_000]);
    disk.fullUntil = Date.now() + forMs;
    this.story.add({ what: 'note', text: `the disk is full for ${forMs} ms` });
  }

  /** Each tab finds out in its own time; a short gap may go unnoticed. */
  private switchNetwork(isUp: boolean): void {
    const { dice, network } = this.device;
    network.isUp = isUp;
    this.story.add({ what: 'note', text: isUp ? 'network returns' : 'network goes' });
    for (const { page } of this.tabs) {
      if (!isUp) page.network.doubt();
      setTimeout(
        () => page.network.isRealOnline() !== network.isUp && page.network.setOnline(network.isUp),
        dice.pick([0, 100, 4000]),
      );
    }
  }

  private async change(tab: MortalTab): Promise<void> {
    const { story } = this;
    // Looked up before and after the look: an event that was sent or touched in the meantime may
    // rightly be missing from the screen, so it has to be in both lists to count.
    const unsent = findUnsentEvents(story);
    const askedAt = Date.now();
    const shown = await tab.look().catch(noop);
    if (!shown || !tab.isAlive) return;
    const missing = findUnsentEvents(story).find(
      (uid) => unsent.includes(uid) && !shown.some((event) => event.uid === uid),
    );
    if (missing && Date.now() - askedAt < PATIENCE_MS)
      this.faults.push(`${this.nameOf(tab)} does not show ${missing}, which waits to be sent`);

    // No await stands between the new id and its entry, so the ids rise in the order of the story.
    const change = inventChange(this.device.dice, ++this.lastId, shown);
    story.add({ what: 'begun', change, by: this.nameOf(tab) });
    // A form closes soon after it has saved, or while it does.
    if (this.device.dice.percent(12)) this.doom(tab);
    for (let isOver = false; !isOver && tab.isAlive; ) isOver = await this.attempt(tab, change);
  }

  /** Gives whether the person is done with it: some press "save" once more when nobody has answered. */
  private async attempt(tab: MortalTab, change: Change): Promise<boolean> {
    const { story } = this;
    const { dice } = this.device;
    const { id, kind } = change;
    // Success gives undefined and failure an error. The key of a rename stays the same through all
    // its attempts.
    const error = await tab.make(change, kind === 'rename' ? `SAVE-${id}` : undefined).then(noop, toError);
    // Nobody is left to see the answer, so the story gets neither "confirmed" nor "failed", and
    // the judges do not take the change for a promise.
    if (!tab.isAlive) return true;
    story.add(error ? { what: 'failed', id, error: error.message } : { what: 'confirmed', id });
    // Only a rename that failed without a refusal is tried again, in 60 of 100 cases.
    if (!error || getRefusalType(error) || kind !== 'rename' || dice.percent(40)) return true;
    await sleep(dice.pick(PAUSES_MS));
    return false;
  }

  private async changeElsewhere(): Promise<void> {
    const { dice } = this.device;
    const isColleague = dice.percent(30);
    // The list comes from the server, so what is done here may rest on something that the device
    // has not heard of yet. The colleague sees invitations alone, the user everything.
    const shown = (await this.server.list()).filter(({ isInvitation }) => isInvitation || !isColleague);
    await this.makeElsewhere(
      inventChange(dice, ++this.lastId, shown, isColleague),
      isColleague ? COLLEAGUE : USER,
    );
  }

  private async makeElsewhere(change: Change, email: string): Promise<void> {
    const { mutation, variables } = toMutation(change, email);
    // Never gets a "confirmed" entry, so judgeConfirmed and judgeOrder pass over it.
    this.story.add({ what: 'begun', change, by: email });
    await this.server.ask({ query: print(mutation), variables }, email);
  }
}

/** Under timers that the caller moves on. Gives what has happened, and what of that was wrong. */
export async function makeJourney(
  seed: number,
  directory: string,
): Promise<{ story: Story; faults: string[] }> {
  // The one source of chance for the journey, the network included, so a throw added anywhere
  // shifts all later ones.
  const dice = new Dice(seed);
  const story = new Story();
  const server = await openRecordedServer(join(directory, 'server'), (id, error) =>
    story.add({ what: 'run', id, error }),
  );
  const database = createSqlHandler({ directory: join(directory, 'phone') });
  // SQLite no longer waits for the disk, which makes writes faster; data would be at risk if the
  // machine itself went down.
  await runSql(database, 'PRAGMA synchronous = OFF');
  const network = new UnreliableNetwork(dice, server, (mishap, id) => {
    if (id !== undefined) story.add({ what: 'mishap', mishap, id });
  });
  // One object for all tabs: a tab opened later works with the same database, locks and faults as
  // those before it. The zeros are times long past, so nothing is silent or full at first.
  const device = {
    dice,
    database,
    network,
    withLock: createLocalLocks(),
    unsentFlag: createSharedFlag(),
    isOfflineFirst: dice.percent(50),
    silence: { before: 0, after: 0 },
    disk: { fullUntil: 0 },
  };
  const journey = new Journey(device, server, story);
  try {
    await journey.travel();
    await journey.arrive();
    return { story, faults: journey.faults };
  } finally {
    await server.close();
    database.close();
  }
}
