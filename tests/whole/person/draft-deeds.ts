/*
 * Lets a simulated person go on with a draft, and checks the list of drafts on the phone against
 * `person.drafts`, which pairs each told event with what its draft kept. Going on with one leaves
 * an open form of kind 'make' for the same told event, so that later deeds can type in it and save
 * it.
 */
import type { Locator } from '@playwright/test';
import type { Deeds } from './deed';
import type { Person } from './person';

/** Gives its rows. */
async function openList({ phone }: Person): Promise<Locator> {
  await phone.goTo('/draft');
  const list = phone.calendar.getByRole('listitem');
  // Waits for a row or for the text of an empty list, so that a page still loading is not taken
  // for one without drafts.
  await list.or(phone.calendar.getByText('Здесь будут ваши черновики')).first().waitFor();
  return list;
}

export const draftDeeds: Deeds = {
  'goes on with a draft': {
    weigh: ({ form, drafts }) => (form ? 0 : 20 * drafts.size),
    async act(person) {
      const { drafts, lots, screen } = person;
      const [told, kept] = lots.pick([...drafts]);
      person.note(`goes on with the draft "${kept.title}"`);
      const row = (await openList(person)).getByRole('button', { name: kept.title });
      // Its event may have been made, though that seemed to fail.
      if (told.isThere !== false && !(await row.isVisible())) {
        drafts.delete(told);
        return person.note('does not find it');
      }
      await row.click();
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
  const rows = await (await openList(person)).allInnerTexts();
  const faults = [...person.drafts].flatMap(([{ isThere }, { title = '' }]) => {
    const found = rows.filter((row) => row.includes(title));
    // Rows that match are taken out, so what is left at the end belongs to no draft and is
    // reported as odd.
    for (const row of found) rows.splice(rows.indexOf(row), 1);
    // A missing row is a fault only where the event is surely not there.
    return found.length === 1 || (found.length === 0 && isThere !== false)
      ? []
      : [`"${title}" ${found.length} times`];
  });
  return [...faults, ...rows.map((row) => `odd: ${row}`)];
}
