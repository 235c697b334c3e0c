import { awaitTruth } from './await-truth';
import type { Deeds } from './deed';
import type { Person } from './person';
import { movesDay } from './told-events';

/** Taps "Повторить" in one of the toasts. */
export async function retry(person: Person): Promise<void> {
  const { lots, alerts, top, told, screen } = person;
  const retries = alerts.getByRole('button', { name: 'Повторить' });
  const index = lots.below(await retries.count());
  const toast = await alerts
    .filter({ has: top.getByRole('button', { name: 'Повторить' }) })
    .nth(index)
    .elementHandle({ timeout: 5000 })
    .catch(() => undefined);
  const isTapped = await retries
    .nth(index)
    .click({ timeout: 5000 })
    .then(
      () => true,
      () => false,
    );
  // Its time was over.
  if (!isTapped) return;
  person.note(`taps "Повторить"${person.offers > 1 ? ` in toast ${index + 1} of ${person.offers}` : ''}`);
  // It still stands there while it fades, or goes with its web view.
  await toast?.waitForElementState('hidden').catch(() => undefined);
  // Whoever has typed more since is asked once more which times are meant.
  const failed = person.form?.failed.at(-1);
  let range = failed?.range ?? 'Только это событие';
  if (await screen.rangeDialog.isVisible()) {
    if (person.form && movesDay(person.form.told, person.form.look)) range = 'Только это событие';
    await screen.chooseRange(range, 'Изменить');
  }
  person.offers = await person.countOffers();
  // It may have closed by now.
  const isLocked = failed && (await screen.title.isDisabled({ timeout: 1000 }).catch(() => false));
  if (person.form && failed) {
    // All that stands there goes along, for the times that were meant last.
    for (const earlier of person.form.failed) earlier.isGivenUp = true;
    const wish = told.begin(person.form.kind, person.form.told, range, person.form.look);
    told.doubt(wish);
    if (isLocked) person.form.onItsWay = wish;
    else person.form.failed.push(wish);
  }
  const meant = told.open.filter(({ hasNoToast }) => !hasNoToast);
  // Whoever has left the form behind wants it after all. Of several, nobody can tell which.
  if (meant.length === 1) for (const wish of meant) wish.isGivenUp = false;
  // A new event comes back, though another phone has deleted it since.
  for (const wish of meant) if (wish.kind === 'make') told.doubt(wish);
  if (person.trouble || person.held.length > 0) return;
  const before = person.story.length;
  await person.waitForQuiet();
  if (person.story.slice(before).some((line) => line.includes('hears')) || meant.length === 0) return;
  // Nobody can tell which of them it was.
  await awaitTruth(person, 'Nothing came of "Повторить", and nothing is said', (sights) =>
    told.findFulfilled(
      meant,
      sights.map(({ look }) => look),
    ).length > 0
      ? []
      : meant.map(({ look }) => JSON.stringify(look)),
  );
}

export const toastDeeds: Deeds = {
  'taps "Повторить"': {
    weigh: ({ offers, form, trouble }) => (offers > 0 && !form?.onItsWay ? (trouble ? 5 : 25) : 0),
    act: retry,
  },

  'closes the toasts': {
    weigh: ({ offers }) => (offers > 0 ? 2 : 0),
    async act(person) {
      person.note('closes what offers to try again');
      await person.closeOffers();
    },
  },
};
