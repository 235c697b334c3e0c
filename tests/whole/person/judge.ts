import { DayScreen } from '../../screens/day-screen';
import { findUntrueRows } from './agenda-truth';
import { awaitTruth } from './await-truth';
import { findUntrueFields } from './form-truth';
import type { Person } from './person';

/** All trouble is over, and nothing is on its way: now everything is as it was told, or is still offered. */
export async function judge(person: Person): Promise<void> {
  const { told, form } = person;
  await person.waitForQuiet();
  if (person.offers === 0) {
    const inForm = new Set([...(form?.failed ?? []), form?.onItsWay]);
    told.conclude(told.open.filter((wish) => !inForm.has(wish)));
  }
  await awaitTruth(person, 'the server has what was told', (sights) =>
    told.compare(sights.map(({ look }) => look)),
  );
  if (person.life.isNewcomer)
    await awaitTruth(person, 'the server knows the person', () => findNoAccount(person));
  if (person.form)
    await awaitTruth(person, 'the form tells the truth', (sights) => findUntrueFields(person, sights));
  else if (!(await isAtDay(person)))
    await awaitTruth(person, 'the agenda tells the truth', (sights) => findUntrueRows(person, sights));
}

export const isAtDay = ({ phone }: Person) =>
  new DayScreen(phone.page, phone.calendar).column.first().isVisible();

const findNoAccount = ({ host }: Person) =>
  host.runElsewhere('{ user { email } }').then(
    () => [],
    (error: Error) => [error.message],
  );
