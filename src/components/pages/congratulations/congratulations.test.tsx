/*
 * Checks the wording of the request, the greeted year, and above all that answers which come too
 * late do no harm. The source of greetings is replaced by a mock, so each test decides when and
 * how a search ends.
 */
import { fireEvent } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { describeModel } from '@/foundation/models';
import { renderScreen } from '@/shell/testing/render-screen';
import { congratulationsPageState, toggleTooltip } from '@/ui/state';
import { buildUserContext } from './build-user-context';
import { initCongratulationsPageFromUrl, selectLenght } from './congratulation-actions';
import { getGreetedYear } from './congratulation-configs';
import { congratulationSource } from './congratulation-source';

vi.mock('./congratulation-source', () => ({ congratulationSource: { search: vi.fn() } }));

// The tests further down wait on a real setTimeout and would hang if the fake timers of the hint
// test stayed on.
afterEach(() => void vi.useRealTimers());

// Covers each part missing in turn: the separator appears only between a wish and chips, and the
// default stands in when there is neither.
it.each([
  [undefined, [], 'Желаю всего самого наилучшего!'],
  ['', ['Money'], 'Money.'],
  ['Любит горы', [], 'Любит горы'],
  ['Любит горы', ['Love', 'Travel'], 'Любит горы. Пожелай: Love, Travel.'],
])('the wish %j with %j', (wish, chips, expected) => {
  expect(buildUserContext(wish, chips)).toBe(expected);
});

// Months count from 0, so these are 31 December, 2 January and 1 November.
it('greets with the year that comes, or has just come', () => {
  expect([new Date(2026, 11, 31), new Date(2027, 0, 2), new Date(2027, 10, 1)].map(getGreetedYear)).toEqual([
    2027, 2027, 2028,
  ]);
});

it('a hint that the last visit showed does not come up in the next', async () => {
  // Set before the hint is shown, so that timers started by it are fake too and can be run after
  // the reset.
  vi.useFakeTimers();
  await toggleTooltip(true);
  initCongratulationsPageFromUrl('');
  await vi.runOnlyPendingTimersAsync();
  expect(congratulationsPageState.get().tooltipVisible).toBe(false);
});

it('shows the text of the length that was chosen last, whichever answer comes last', async () => {
  // Keeps a resolver for each length, so the answers can be given in any order. The text of an
  // answer is its own length, which shows whose answer was stored.
  const answers = new Map<string, () => void>();
  vi.mocked(congratulationSource.search).mockImplementation(
    ({ length }) =>
      new Promise((resolve) =>
        answers.set(length, () => resolve(describeModel('Answer', { response: length }).create())),
      ),
  );
  const answer = async (length: string) => {
    answers.get(length)?.();
    // Lets the handlers of the settled promise run before the state is read.
    await new Promise((resolve) => setTimeout(resolve));
    return congratulationsPageState.get();
  };
  initCongratulationsPageFromUrl('');
  for (const length of ['short', 'middle', 'long'] as const) await selectLenght(length);
  await vi.waitFor(() => expect(answers.size).toBe(3));

  // Long was chosen last. The answer for short is ignored and loading goes on; the one for long is
  // stored; the one for middle comes after it and must not replace it.
  expect(await answer('short')).toMatchObject({ loading: true, response: undefined });
  await answer('long');
  expect(await answer('middle')).toMatchObject({ loading: false, response: 'long' });
});

it('a failure that comes after the page was left is not told on the next one', async () => {
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe = vi.fn();
      disconnect = vi.fn();
    },
  );
  // Collects the reject functions, so the search can be made to fail after the page is gone.
  const failures: ((reason: Error) => void)[] = [];
  const tellFailure = vi.fn();
  // The modules are imported inside the callback, so that the mock, the spy and the page all work
  // with the same instances.
  const { unmount, findByRole } = await renderScreen(async () => {
    const { congratulationSource: source } = await import('./congratulation-source');
    vi.mocked(source.search).mockImplementation(() => new Promise((_, reject) => void failures.push(reject)));
    const { notifyStack } = await import('@/ui/toasts');
    vi.spyOn(notifyStack, 'showError').mockImplementation(tellFailure);
    const { default: CongratulationsPage } = await import('./congratulations-page');
    return <CongratulationsPage />;
  });
  fireEvent.click(await findByRole('button', { name: 'Сгенерировать' }));
  // The search has to be under way before the page is left, or there would be no late failure to
  // test.
  await vi.waitFor(() => expect(failures).toHaveLength(1));
  // Leaving runs the page's cleanup, which forgets the latest uid; the rejection below then
  // matches no search.
  unmount();
  failures[0]?.(new Error('refused'));
  // Without this wait the check would pass even if the toast came a moment later.
  await new Promise((resolve) => setTimeout(resolve));
  expect(tellFailure).not.toHaveBeenCalled();
});
