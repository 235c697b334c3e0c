import { Dice } from '../../host/offline/random/dice';
import { switchOnOfflineMode, waitFor } from '../offline/offline-mode';
import { desk, Phone } from '../screens/phone';
import { expect, test } from '../support/calendar-test';
import { RandomPerson } from './random-person';
import { readSights, ToldEvents } from './told-events';

const firstSeed = Number(process.env.PERSON_SEED ?? 0);
const runs = Number(process.env.PERSON_RUNS ?? 1);
const deeds = Number(process.env.PERSON_DEEDS ?? 3);

test.use({ ...desk, actionTimeout: 60_000 });

for (let seed = firstSeed; seed < firstSeed + runs; seed++) {
  test(`the calendar holds what a random person was told: seed ${seed}`, async ({ page, host }) => {
    test.setTimeout(60_000 + deeds * 60_000);
    const hasPopups = seed % 2 === 1;
    const isOffline = seed % 4 > 1;
    const features = { 'open-in-new-webview-enabled': hasPopups };
    if (isOffline) await switchOnOfflineMode(host, features);
    else await host.change({ appConfig: { 'qa-enabled': false }, features });
    const phone = new Phone(page);
    await phone.open();
    if (isOffline) await waitFor(phone.getCalendarFrame(), 'isOfflineDataReady');
    const told = new ToldEvents(await readSights(host));
    const person = new RandomPerson(page, phone, host, new Dice(seed), told, hasPopups, isOffline);
    const readFaults = async () => told.compare((await readSights(host)).map(({ look }) => look));
    try {
      for (let deed = 0; deed < deeds; deed++) await person.act();
      await host.repair();
      await person.hearOfLeft();
      await expect.poll(readFaults, { timeout: 60_000 }).toEqual([]);

      await phone.open();
      const looks = (await readSights(host)).map(({ look }) => look);
      const own = looks.filter(({ title }) => title?.startsWith('Дело'));
      const days = [...new Set(own.map(({ when = '' }) => when.slice(0, 10)))].filter(
        (day) => day > '2027-03-17',
      );
      for (const day of days.slice(0, 3)) {
        const titles = own.filter(({ when }) => when?.includes(day)).map(({ title }) => title);
        await expect.poll(() => person.readDay(day), day).toEqual(titles.sort());
      }
    } catch (error) {
      console.log([`PERSON_SEED=${seed}`, ...person.story].join('\n  '));
      throw error;
    }
  });
}
