import { writeFile } from 'node:fs/promises';
import { createMeeting, DARYA, OLGA } from '../attendees/server-attendees';
import { IN_WORKER, ON_SQLITE, switchOnOfflineMode, waitFor } from '../offline/offline-mode';
import { Phone } from '../screens/phone';
import { test } from '../support/calendar-test';
import { Traffic } from '../support/traffic';
import { answerDeeds } from './person/answer-deeds';
import { calendarDeeds } from './person/calendar-deeds';
import type { Deeds } from './person/deed';
import { draftDeeds } from './person/draft-deeds';
import { eventDeeds } from './person/event-deeds';
import { guestDeeds } from './person/guest-deeds';
import { takeLastLook } from './person/last-look';
import { leavingDeeds } from './person/leaving-deeds';
import { Lots } from './person/lots';
import { partnerDeeds } from './person/partner-deeds';
import { Person } from './person/person';
import { roomDeeds } from './person/room-deeds';
import { readSights } from './person/server-sights';
import { startDeeds, startWithoutNetwork } from './person/start-deeds';
import { toastDeeds } from './person/toast-deeds';
import { ToldEvents } from './person/told-events';
import { troubles } from './person/troubles';

/** The stories of `npm test`: how many deeds each needs until it has told what it is there for. */
const usual: Record<number, number> = { 212888: 10, 244064: 17, 74521: 17, 978297: 7 };

const runs = Number(process.env.PERSON_RUNS ?? 1);
/** "7" or "7,12", each with those that follow it. */
const seeds = (process.env.PERSON_SEED ?? Object.keys(usual).join())
  .split(',')
  .flatMap((first) => Array.from({ length: runs }, (_, index) => Number(first) + index));
/** Steps to leave out of a story: "3,7". */
const skipped = new Set(process.env.PERSON_SKIP?.split(',').map(Number));

const deeds: Deeds = {
  ...eventDeeds,
  ...guestDeeds,
  ...draftDeeds,
  ...roomDeeds,
  ...answerDeeds,
  ...toastDeeds,
  ...leavingDeeds,
  ...startDeeds,
  ...calendarDeeds,
  ...partnerDeeds,
  ...troubles,
};

/** Everybody does some things much more often than others. */
function choose(person: Person, seed: number, last: string | undefined) {
  const choices = Object.entries(deeds).map(([name, choice]) => {
    const habit = new Lots(`${seed} ${name}`).pick([0.2, 1, 4]);
    return { name, weight: name === last ? 0 : choice.weigh(person) * habit, choice: name };
  });
  return person.lots.draw(choices.filter(({ weight }) => weight > 0));
}

test.use({
  actionTimeout: 30_000,
  keepsStoreTimeout: true,
  // The zone is the person's own to change: a zone given here could not be.
  timezoneId: '',
  // The phone alone, in as few dots as will do: lives are many, and nobody looks at most of them.
  viewport: { width: 412, height: 915 },
  isMobile: false,
  deviceScaleFactor: 1,
  // Short lives do not pay back what the browser spends on making their code fast.
  launchOptions: async ({ launchOptions }, use) =>
    use({ ...launchOptions, args: ['--js-flags=--no-maglev --no-opt'] }),
  // In a hotel its login page comes in place of a script, too.
  expectedErrors: /^Unexpected token '<'$/,
});

for (const seed of seeds) {
  const steps = Number(process.env.PERSON_DEEDS ?? usual[seed] ?? 17);

  test(`the calendar holds what a random person was told: seed ${seed}`, async ({ page, host }) => {
    test.setTimeout(120_000 + steps * 20_000);
    const life = {
      hasPopups: seed % 2 === 1,
      isOffline: seed % 4 > 1,
      isNewcomer: seed % 8 === 4,
      hasDrafts: seed % 3 === 0,
      hasRooms: seed % 5 === 2,
    };
    const features = {
      'open-in-new-webview-enabled': life.hasPopups,
      'event-note-enabled': true,
      'save-event-note-on-create': true,
      attaches: true,
      'disable-cloud-la': true,
      'show-copy-button': true,
      draft_event_enable: life.hasDrafts,
      'confrooms-using-calendar-form': life.hasRooms,
    };
    // The network is looked for as seldom as on a phone.
    const probes = { 'xhr-network-status-check-interval': 60_000 };
    const modes = {
      ...(seed % 7 < 3 && ON_SQLITE),
      ...(seed % 8 > 3 && IN_WORKER),
      'offline-first': seed % 16 > 7,
    };
    if (life.isOffline) await switchOnOfflineMode(host, { ...features, ...probes, ...modes });
    else await host.change({ appConfig: { 'qa-enabled': false }, features });
    await createMeeting(host, 'Ужин', [OLGA, DARYA]);
    const told = new ToldEvents(await readSights(host));
    const phone = new Phone(page);
    const person = new Person(page, phone, host, told, life, new Traffic(page));
    // A busy phone may show it only when the person goes on.
    await page.addLocatorHandler(person.mail, () => person.returnToCalendar());
    if (life.isNewcomer) await host.fail({ kind: 'no-account' });
    let last: string | undefined;
    await person.setZone(person.zone);
    try {
      person.begin(seed, 0);
      if (person.lots.percent(life.isNewcomer ? 50 : 20)) await startWithoutNetwork(person);
      else await person.switchPhoneOn();
      if (life.isOffline && !person.trouble) await waitFor(phone.getCalendarFrame(), 'isOfflineDataReady');
      for (let step = 1; step <= steps; step++) {
        if (skipped.has(step)) continue;
        person.begin(seed, step);
        await person.lookAround();
        last = choose(person, seed, last);
        await deeds[last ?? '']?.act(person).catch(async (error) => {
          // Others may delete the open event just when the person wants something of it.
          if (person.form?.told.isThere !== false || (await person.screen.form.count()) > 0) throw error;
        });
      }
      await takeLastLook(person);
    } catch (error) {
      const sight = await person.top.locator('body').ariaSnapshot({ timeout: 5000 }).catch(String);
      await writeFile(test.info().outputPath('sight.txt'), sight);
      console.log([`PERSON_SEED=${seed} PERSON_DEEDS=${steps}`, ...person.story].join('\n  '));
      throw error;
    } finally {
      await writeFile(test.info().outputPath('story.txt'), person.story.join('\n'));
    }
  });
}
