import { colleagues } from '../../../host/calendar/seed/people';
import type { Deeds } from './deed';
import type { Person } from './person';
import { toShownName, unfold } from './shown-guests';

const emails = Object.values(colleagues).map(({ email }) => email);

const canInvite = ({ form }: Person) => Boolean(form && !form.onItsWay && form.told.role === 'own');

/** Those in the list of the open form, or those who were taken out of it here. */
function findGuests({ form }: Person, isInvited: boolean): string[] {
  if (!form) return [];
  const known = [...form.told.fields].map(([field, { values }]) => [field, values.at(-1) ?? ''] as const);
  const now = new Map([...known, ...Object.entries(form.look)]);
  return [...now]
    .filter(([field, value]) => field.startsWith('guest') && Boolean(value) === isInvited)
    .map(([field]) => field.slice('guest '.length));
}

async function findChip({ people }: Person, email: string) {
  await unfold(people);
  return people.chips.filter({ hasText: toShownName(email) });
}

async function invite(person: Person, email: string): Promise<void> {
  const { people, form, screen } = person;
  // A list that is empty is open already.
  if (await people.add.isVisible()) await people.add.click();
  await people.type(email);
  // The suggestions would lie over the fields below.
  await screen.title.click();
  if (form) form.look[`guest ${email}`] = '1';
}

export const guestDeeds: Deeds = {
  'invites a guest': {
    weigh: (person) => (canInvite(person) ? 4 : 0),
    async act(person) {
      const strangers = [`${person.word('guest').replace(' ', '')}@far.example`];
      const invited = findGuests(person, true);
      const others = emails.filter((email) => !invited.includes(email));
      const email = person.lots.pick(person.lots.percent(50) && others.length > 0 ? others : strangers);
      person.note(`invites ${email}`);
      await invite(person, email);
    },
  },

  'takes a guest out': {
    weigh: (person) => (canInvite(person) && [1, 2, 3].includes(findGuests(person, true).length) ? 10 : 0),
    async act(person) {
      const email = person.lots.pick(findGuests(person, true));
      // Whose invitation has failed, and was given up, is not there.
      const chip = await findChip(person, email);
      if (!(await chip.isVisible())) return person.note(`does not find ${email}`);
      person.note(`takes out ${email}`);
      await person.people.remove(toShownName(email));
      await person.screen.title.click();
      if (person.form) person.form.look[`guest ${email}`] = '';
    },
  },

  'puts a guest back': {
    // After a failure, many would rather leave it as it was.
    weigh: (person) =>
      canInvite(person) && findGuests(person, false).length > 0 ? (person.form?.failed.length ? 60 : 15) : 0,
    async act(person) {
      const email = person.lots.pick(findGuests(person, false));
      // What was to take them out has not arrived yet.
      const chip = await findChip(person, email);
      if (await chip.isVisible()) return person.note(`finds that ${email} is still there`);
      person.note(`puts ${email} back`);
      await invite(person, email);
      const { form } = person;
      // Of what has not been saved in between, nothing is left to save.
      const isThere = form?.told.fields.get(`guest ${email}`)?.values.join() === '1';
      if (form && isThere && form.failed.length === 0) delete form.look[`guest ${email}`];
    },
  },
};
