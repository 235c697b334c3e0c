import { expect } from '@playwright/test';
import { colleagues } from '../../../host/calendar/seed/people';
import { DayScreen } from '../../screens/day-screen';
import { findUntrueRows } from './agenda-truth';
import { awaitNoFaults, awaitTruth } from './await-truth';
import { findUntrueFields } from './form-truth';
import type { Person } from './person';

/** All trouble is over, and nothing is on its way: now everything is as it was told, or is still offered. */
export async function judge(person: Person): Promise<void> {
  const { told, form } = person;
  await person.waitForQuiet();
  // The list of drafts stays when one of them has been saved.
  if (!person.form && /\/draft\b/.test(person.phone.getCalendarFrame().url()))
    await person.openAgenda('2027-03-18');
  // What others have changed reaches every phone sooner or later.
  await person.push();
  // The form of an event stands in for the toast that offered to save it.
  if (!(await person.hasOffers()))
    told.conclude(told.open.filter((wish) => wish !== form?.onItsWay && wish.opened !== form?.told));
  let sights = await awaitTruthOnceSent(person, 'the server has what was told', async (found) => {
    const faults = told.compare(found.map(({ look }) => look));
    // What has waited is sent now, and something may be said of it.
    if (faults.length > 0) await person.hear();
    return faults;
  });
  await awaitNoFaults(person, 'the calendars are as they were made', () => findUntrueCalendars(person));
  if (person.life.isNewcomer)
    await awaitNoFaults(person, 'the server knows the person', () => findNoAccount(person));
  if (person.form)
    sights = await awaitTruthOnceSent(person, 'the form tells the truth', (found) =>
      findUntrueFields(person, found),
    );
  else
    sights = await awaitTruthOnceSent(person, 'the agenda tells the truth', async (found) =>
      // A start may take its time to show the day.
      (await isAtDay(person)) ? [] : findUntrueRows(person, found),
    );
  if (told.open.length === 0) told.learn(sights.map(({ look }) => look));
}

/** What the server has refused for long would wait for its next turn. */
async function sendWhatIsKept(person: Person): Promise<void> {
  const notice = person.top.getByRole('alert').filter({ hasText: 'Сервер пока не принимает изменения' });
  const button = notice.getByRole('button', { name: 'Повторить' });
  if (!(await button.isVisible())) return;
  person.note('has the phone send what it keeps');
  await button.click({ timeout: 5000 }).catch(() => undefined);
}

/** As long as the phone keeps a change, its screens may be without what others have done. */
const awaitTruthOnceSent: typeof awaitTruth = (person, what, findFaults) =>
  awaitTruth(person, what, async (sights) => {
    await sendWhatIsKept(person);
    return findFaults(sights);
  });

const isAtDay = ({ phone }: Person) => new DayScreen(phone.page, phone.calendar).column.first().isVisible();

/** The one that the person has chosen last. */
export const awaitView = (person: Person) =>
  expect.poll(() => isAtDay(person), 'the chosen view').toBe(person.view === 'День');

/** The person and whoever else has a calendar have it once, and none that was deleted. */
async function findUntrueCalendars({ host, calendars }: Person): Promise<string[]> {
  const faults: string[] = [];
  for (const email of [host.email, colleagues.olga.email, colleagues.oleg.email]) {
    const answer = await host
      .runElsewhere<{ calendars: { title: string }[] }>(
        '{ calendars(onlyAccepted: false) { title } }',
        {},
        email,
      )
      .catch(() => ({ calendars: [] }));
    for (const [title, { isThere, others }] of calendars) {
      const count = answer.calendars.filter((calendar) => calendar.title === title).length;
      const isMeant = email === host.email ? isThere : others.includes(email);
      const isRight = isThere === 'unsure' ? count <= 1 : count === Number(isMeant);
      if (!isRight) faults.push(`${email} has "${title}" ${count} times`);
    }
  }
  return faults;
}

const findNoAccount = ({ host }: Person) =>
  host.runElsewhere('{ user { email } }').then(
    () => [],
    (error: Error) => [error.message],
  );
