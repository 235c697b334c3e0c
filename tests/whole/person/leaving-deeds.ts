import { setClock } from '../../support/set-clock';
import type { Deeds } from './deed';
import { hoursFromHome, type Person } from './person';

/** All web views are hidden meanwhile. */
async function sleep({ page }: Person, dream: () => Promise<unknown>): Promise<void> {
  const frames = page.frames().slice(1);
  const setHidden = (isHidden: boolean) =>
    Promise.all(
      frames.map((frame) =>
        frame.evaluate((value) => window.hostView?.setHidden(value), isHidden).catch(() => undefined),
      ),
    );
  await setHidden(true);
  await dream();
  await setHidden(false);
}

export const leavingDeeds: Deeds = {
  'goes back': {
    weigh: ({ form, life }) => {
      if (!form) return 0;
      if (form.onItsWay) return 40;
      // Somebody who can go on with it later leaves sooner.
      if (life.hasDrafts && form.kind === 'make') return 25;
      return form.failed.length > 0 ? 15 : 2;
    },
    act: (person) => person.leave(),
  },

  'lets the phone sleep for a moment': {
    weigh: () => 3,
    async act(person) {
      person.note('lets the phone sleep for a moment');
      await sleep(person, async () => undefined);
    },
  },

  'lets the phone sleep over midnight': {
    weigh: ({ isNextDay }) => (isNextDay ? 0 : 2),
    async act(person) {
      person.note('lets the phone sleep over midnight');
      person.isNextDay = true;
      await sleep(person, () => setClock(person.page, Date.parse('2027-03-18T00:10+03:00')));
    },
  },

  'flies to another time zone': {
    weigh: () => 2,
    async act(person) {
      const { form } = person;
      // The days of a new series are told when it begins: further west, a late one would have others at home.
      const isSeriesBegun = form?.kind === 'make' && form.told.series;
      const zones = Object.entries(hoursFromHome)
        .filter(([zone, hours]) => zone !== person.zone && !(isSeriesBegun && hours < 0))
        .map(([zone]) => zone);
      const zone = person.lots.pick(zones);
      person.note(`flies to ${zone}`);
      await sleep(person, () => person.setZone(zone));
      // Nobody taps a list that is just being put in order.
      await person.page.waitForTimeout(1000);
      // A new event keeps the hours in its form, which are others at home.
      if (form?.kind === 'make' && !form.onItsWay && form.look.when)
        form.look.when = await person.readRange();
    },
  },
};
