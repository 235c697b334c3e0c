import type { Deeds } from './deed';
import type { Person } from './person';

const openList = ({ phone }: Person) => phone.goTo('/draft');

export const draftDeeds: Deeds = {
  'goes on with a draft': {
    weigh: ({ form, drafts }) => (form ? 0 : 20 * drafts.size),
    async act(person) {
      const { drafts, lots, phone, screen } = person;
      const [told, kept] = lots.pick([...drafts]);
      person.note(`goes on with the draft "${kept.title}"`);
      await openList(person);
      await phone.calendar.getByRole('button', { name: kept.title }).click();
      if (!(await person.awaitForm())) return;
      const look = { ...kept, title: person.word('Дело') };
      await screen.title.fill(look.title);
      person.note(`types title ${look.title}`);
      person.form = { told, kind: 'make', look, failed: [] };
    },
  },
};

/** The list has each draft once, and none whose event has been saved. */
export async function findUntrueDrafts(person: Person): Promise<string[]> {
  if (!person.life.hasDrafts) return [];
  await openList(person);
  const { calendar } = person.phone;
  const list = calendar.getByRole('listitem');
  await list.or(calendar.getByText('Здесь будут ваши черновики')).first().waitFor();
  const rows = await list.allInnerTexts();
  const faults = [...person.drafts].flatMap(([{ isThere }, { title = '' }]) => {
    const found = rows.filter((row) => row.includes(title));
    for (const row of found) rows.splice(rows.indexOf(row), 1);
    // Its event may have been made, though that seemed to fail.
    return found.length === 1 || (found.length === 0 && isThere !== false)
      ? []
      : [`"${title}" ${found.length} times`];
  });
  return [...faults, ...rows.map((row) => `odd: ${row}`)];
}
