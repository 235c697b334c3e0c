import type { Deeds } from './deed';
import type { Person } from './person';

/** Those whose event cannot have been made all the same. */
const findDrafts = ({ drafts }: Person) => [...drafts].filter(([{ isThere }]) => isThere === false);

const openList = ({ phone }: Person) => phone.goTo('/draft');

export const draftDeeds: Deeds = {
  'goes on with a draft': {
    weigh: (person) => (person.form ? 0 : 12 * findDrafts(person).length),
    async act(person) {
      const draft = person.lots.pick(findDrafts(person));
      if (!draft) return;
      const [told, look] = draft;
      person.note(`goes on with the draft "${look.title}"`);
      await openList(person);
      await person.phone.calendar.getByRole('button', { name: look.title }).click();
      if (await person.awaitForm()) person.form = { told, kind: 'make', look: { ...look }, failed: [] };
    },
  },
};

/** What was kept, and is not in the list of drafts, or stands there twice. */
export async function findLostDrafts(person: Person): Promise<string[]> {
  const drafts = findDrafts(person);
  if (drafts.length === 0) return [];
  await openList(person);
  const rows = await person.phone.calendar.getByRole('listitem').allInnerTexts();
  return drafts
    .map(([, { title = '' }]) => title)
    .filter((title) => rows.filter((row) => row.includes(title)).length !== 1)
    .map((title) => `The draft "${title}" is not among ${rows}`);
}
