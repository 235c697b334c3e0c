import { beforeEach, expect, it, vi } from 'vitest';
import { notifyStack } from '@/ui/toasts';
import { ChangeOver, endChanges, standAside, submitChange, tellLateRefusal } from './changes';
import { getReach } from './reach';

/** The toasts that offer another attempt, by the title or text that they show. */
const offers = new Map<number, { text: string; retry: () => void }>();
/**
 * The callbacks given to whenGone, by toast id. Closing a toast has to run them, since that is how
 * a change learns that it was given up.
 */
const endings = new Map<number, () => void>();
let lastToast = 0;

/**
 * Ids count from 1, so the 0 that removeNotify falls back to below closes nothing. The map keeps
 * the order of showing, on which the tests rely when they pick a toast by its place.
 */
function offer(text: string, retry: () => void): number {
  offers.set(++lastToast, { text, retry });
  return lastToast;
}
const shown = () => [...offers.values()].map(({ text }) => text);
const close = (id: number) => {
  offers.delete(id);
  endings.get(id)?.();
};

beforeEach(() => {
  // Each closed toast makes the module forget the changes that it told of, so that they are not
  // sent or named in the next test.
  for (const id of [...offers.keys()]) close(id);
  vi.spyOn(notifyStack, 'showError').mockImplementation(({ error, onRetryClick = () => {} }) =>
    offer(String(error), onRetryClick),
  );
  vi.spyOn(notifyStack, 'whenGone').mockImplementation((id, callback) => void endings.set(id, callback));
  vi.spyOn(notifyStack, 'removeNotify').mockImplementation((id = 0) => close(id));
});

const sent: string[] = [];
let isPageOpen = false;
/**
 * The failure that awaits a change, by its title; one that is not listed succeeds. Only away
 * counts as not yet, and gone is wrapped in a ChangeOver.
 */
let broken: Record<string, 'away' | 'refused' | 'gone'> = {};
beforeEach(() => {
  sent.length = 0;
  broken = {};
});

/** Of an event's title, for all of its times or for one. */
function change(
  title: string,
  uid: string,
  recurrenceID?: string,
  { subject = title, isLeft = true }: { subject?: unknown; isLeft?: boolean } = {},
) {
  const giveUp = vi.fn();
  const made = submitChange({
    kind: 'event',
    subject,
    getTitle: () => title,
    getReach: () => getReach({ uid, recurrenceID }),
    async send() {
      // Looked up at each attempt, so a test can mend or worsen things before it presses retry.
      const error = broken[title];
      if (error) throw error === 'gone' ? new ChangeOver(error) : error;
      sent.push(title);
    },
    isNotYet: (error) => error === 'away',
    isLeft: () => isLeft && !isPageOpen,
    tell: (error, retry) => (retry ? offer(`${title} ${error}`, retry) : void sent.push(`${title} is over`)),
    release: giveUp,
  });
  return { made, giveUp };
}

it('sends what has failed before a newer change of the same times, and waits with that one for it', async () => {
  broken = { series: 'away' };
  expect(await change('series', 'A').made).toBe(false);
  // Monday lies within the whole series of the same uid, so series is tried again first. It is
  // still away, and monday fails with it without being sent. The change of B meets neither and
  // goes through.
  expect(await change('monday', 'A', '2027-03-15T09:00:00Z').made).toBe(false);
  expect(await change('other', 'B').made).toBe(true);
  expect(shown()).toEqual(['Не сохранены изменения: «series», «monday»']);

  broken = {};
  // Both start at once, but monday waits for the attempt of series that is already running: hence
  // the order.
  [...offers.values()][0]?.retry();
  await vi.waitFor(() => expect(sent).toEqual(['other', 'series', 'monday']));
  expect(shown()).toEqual([]);
});

it('goes on without an older change that is refused again, and says so', async () => {
  broken = { series: 'refused' };
  await change('series', 'A').made;
  // For series this is the second refusal, and the person knows of the first. It leaves the list
  // with a toast that has no retry, and no longer holds up monday.
  expect(await change('monday', 'A', '2027-03-15T09:00:00Z').made).toBe(true);
  expect([sent, shown()]).toEqual([['monday'], ['Не сохранены изменения: «series»']]);
});

it('keeps one change of the same times of a subject, and forgets it with its toast or its event', async () => {
  broken = { first: 'away', second: 'away' };
  const subject = {};
  const first = change('first', 'A', undefined, { subject });
  const second = change('second', 'A', undefined, { subject });
  // The second begins while the first is on its way, and waits for it. When the first fails, the
  // newer change of the same subject and times takes it over, so its release gets true.
  await Promise.all([first.made, second.made]);
  expect(shown()).toEqual(['second away']);
  close(lastToast);
  expect([first.giveUp.mock.calls, second.giveUp.mock.calls]).toEqual([[[true]], [[false]]]);

  await change('first', 'A', '2027-03-15T09:00:00Z').made;
  // The 15th does not lie within the 16th, so the change stays; the reach of the whole event,
  // without bounds on either side, takes it in.
  endChanges(getReach({ uid: 'A', recurrenceID: '2027-03-16T09:00:00Z' }));
  expect(shown()).toEqual(['first away']);
  endChanges(getReach({ uid: 'A' }));
  expect(shown()).toEqual([]);
});

it('keeps what is meant for one time of a subject apart from what is meant for all', async () => {
  broken = { one: 'away' };
  const subject = {};
  const one = change('one', 'A', '2027-03-15T09:00:00Z', { subject });
  // The subject is the same but the reaches differ, so neither replaces the other. The change for
  // all times has no failure of its own: it fails because the older one does.
  await Promise.all([one.made, change('all', 'A', undefined, { subject }).made]);
  expect([sent, shown()]).toEqual([[], ['Не сохранены изменения: «one», «all»']]);
  broken = {};
  [...offers.values()][0]?.retry();
  await vi.waitFor(() => expect(sent).toEqual(['one', 'all']));
});

it('tells of what is gone once, and goes on offering the others', async () => {
  broken = { first: 'away', second: 'away', third: 'away' };
  for (const title of Object.keys(broken)) await change(title, title).made;
  broken = { first: 'gone', second: 'away', third: 'away' };
  [...offers.values()][0]?.retry();
  await vi.waitFor(() => expect(shown()).toEqual(['Не сохранены изменения: «second», «third»']));
  expect(sent).toEqual(['first is over']);
});

it.each([
  ['refused', new Error('no'), 'offered again'],
  ['gone', new ChangeOver('gone'), 'over'],
])('tells late that a change was %s', (_name, error, told) => {
  const tell = vi.fn((_error: unknown, retry?: () => void) => {
    sent.push(retry ? 'offered again' : 'over');
    // Without a toast id the change is forgotten at once, and nothing is left for later tests.
    return undefined;
  });
  tellLateRefusal(
    {
      kind: 'calendar',
      subject: {},
      getTitle: () => 'late',
      getReach: () => getReach({ uid: 'A' }),
      send: async () => {},
      isNotYet: () => false,
      isLeft: () => true,
      tell,
    },
    error,
  );
  expect(sent).toEqual([told]);
});

it('leaves out what an open form shows, until that is left', async () => {
  broken = { first: 'away', second: 'away' };
  const subject = {};
  const first = change('first', 'A', undefined, { subject });
  await first.made;
  await change('second', 'B').made;
  // Only the toast of the first stands aside. The second would read «second away» if it were
  // alone, but beside a form it is named by its title.
  const leave = standAside(subject);
  expect(shown()).toEqual(['Не сохранены изменения: «second»']);
  leave();
  expect(shown()).toEqual(['Не сохранены изменения: «first», «second»']);
  // The toasts were withdrawn, not closed by the person: the changes are parted from a toast
  // before it is removed, so its callback finds none to give up.
  expect(first.giveUp).not.toHaveBeenCalled();
});

it('names what has failed on the open page apart from what was left', async () => {
  broken = { first: 'away', second: 'away', third: 'away' };
  await change('first', 'A', undefined, { isLeft: false }).made;
  await change('second', 'B').made;
  await change('third', 'C', undefined, { isLeft: false }).made;
  expect(shown()).toEqual(['second away', 'Не сохранены изменения: «first», «third»']);
  broken = {};
  // The second toast retries only those that share it, and the change that was left keeps its own.
  [...offers.values()][1]?.retry();
  await vi.waitFor(() => expect(sent).toEqual(['first', 'third']));
  expect(shown()).toEqual(['second away']);
});

it('names what has failed in one form and the next as soon as both are left, and beside a form', async () => {
  broken = { first: 'away', second: 'away' };
  const subject = {};
  for (const [title, of] of [
    ['first', subject],
    ['second', {}],
  ] as const) {
    const leave = standAside(of);
    isPageOpen = true;
    await change(title, title, undefined, { subject: of }).made;
    // The page has to count as left before leave is called, because that tells the failures by
    // what isLeft says at that moment.
    isPageOpen = false;
    leave();
  }
  expect(shown()).toEqual(['Не сохранены изменения: «first», «second»']);
  standAside(subject);
  expect(shown()).toEqual(['Не сохранены изменения: «second»']);
});
