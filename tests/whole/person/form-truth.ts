/*
 * Checks the open form of an existing event against the server. A field passes if the person has
 * typed in it here, or if it shows what the server has or what a still open wish for that event
 * was to write. Forms for new events, and those being saved, are not checked.
 */
import type { OpenForm, Person } from './person';
import type { Look, Sight } from './server-sights';

const answers = { Иду: 'ACCEPTED', 'Не иду': 'DECLINED', 'Может быть': 'TENTATIVE' };

async function readForm(person: Person, { told }: OpenForm): Promise<Look> {
  const { screen } = person;
  const look: Look = {
    title: await screen.title.inputValue({ timeout: 5000 }),
    when: await person.readRange(),
  };
  if (told.role === 'guest') {
    // Stays so when none of the three buttons is pressed.
    look.answer = 'NEEDS_ACTION';
    for (const [text, answer] of Object.entries(answers))
      if ((await screen.getButton(text).getAttribute('aria-pressed')) === 'true') look.answer = answer;
  } else look.place = await person.readPlace();
  return look;
}

/** What the open form shows that neither the server has nor the person wants. */
export async function findUntrueFields(person: Person, sights: readonly Sight[]): Promise<string[]> {
  const { form, told } = person;
  if (!form || form.kind === 'make' || form.onItsWay) return [];
  const truth = told.find(
    form.told,
    sights.map(({ look }) => look),
  );
  if (!truth) return [];
  const wanted = told.open.filter(({ opened }) => opened === form.told).map(({ look }) => look);
  const shown = await readForm(person, form).catch(() => undefined);
  // A save that was tried again may just have closed it.
  if (!shown) return (await person.screen.form.count()) > 0 ? ['The form cannot be read'] : [];
  // With "A" on the server and "B" in an open wish, a title of "A" or "B" passes and "C" is a
  // fault.
  return Object.entries(shown)
    .filter(
      ([field, value]) => !(field in form.look) && ![truth, ...wanted].some((look) => look[field] === value),
    )
    .map(([field, value]) => `The form shows ${field} "${value}", the server has "${truth[field]}"`);
}
