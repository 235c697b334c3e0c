/*
 * Runs the answer buttons with a real router and fake modals, and checks which answers are sent,
 * in what order and with which options. Each test draws an invitation, presses buttons by their
 * Russian names, and plays the server by making react fail or wait and by drawing again with
 * another status. Popups are not drawn: a test takes the handler that was passed to showModal and
 * calls it as the popup would. A retry is likewise the second argument that onError got.
 */
import { act, cleanup, render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { MemoryRouter, useLocation } from 'react-router';
import { afterEach, expect, it, vi } from 'vitest';
import { AskedAnewError } from '@/client/models';
import { type ModalManager, ModalManagerContext } from '@/ui/modals';
import { EventReactions, type EventReactionsProps } from './event-reactions';
import { getPendingStatus } from './pending-answers';

const series = { recurrenceId: '2024-03-06T09:00:00Z', isVirtual: true };

// Without this the buttons of earlier tests would stay in the document, and a search by name would
// find several.
afterEach(cleanup);

/**
 * An output element has the role "status", by which the tests read what is left of the address.
 */
function Address() {
  return <output>{useLocation().search}</output>;
}

/**
 * Pending answers and the page's own answers live in module state, keyed by uid, and outlast a
 * test. A new uid for each drawing keeps one test's answers out of the next.
 */
let invitations = 0;

function draw(props: Partial<EventReactionsProps>, search = '') {
  invitations += 1;
  const uid = `A${invitations}`;
  const pending: unknown[] = [];
  // Notes which answer counts as pending at the moment of sending. One for the whole series is
  // found under this occurrence too. A mocked rejection replaces this body, so failed attempts
  // leave nothing in the list.
  const react = vi.fn(async (_answer: string, _options?: object) => {
    pending.push(getPendingStatus(uid, series.recurrenceId));
  });
  const showModal = vi.fn();
  const close = vi.fn();
  const modals: ModalManager = {
    containerRef: { current: null },
    activeModalType: null,
    activePopoutType: null,
    showModal,
    showPopout: vi.fn(),
    showAdditionalModal: vi.fn(),
    closeActiveModal: close,
    closeAllModals: vi.fn(),
    closeActivePopout: vi.fn(),
    closeAllPopouts: vi.fn(),
    closeActiveAdditionalModal: vi.fn(),
  };
  const toTree = (changes?: Partial<EventReactionsProps>) => (
    <MemoryRouter initialEntries={[`/edit${search}`]}>
      <ModalManagerContext value={modals}>
        <EventReactions
          uid={uid}
          title="Планёрка"
          time={{ from: new Date(), fullDay: false }}
          status="NEEDS_ACTION"
          reactionPopupsEnabled
          accept={(options) => react('accept', options)}
          decline={(options) => react('decline', options)}
          maybe={(options) => react('maybe', options)}
          {...props}
          {...changes}
        />
        <Address />
      </ModalManagerContext>
    </MemoryRouter>
  );
  const { rerender } = render(toTree());
  // Changes are laid over the first props, not over those of an earlier update. The router reads
  // initialEntries only when it mounts, so the address survives.
  const update = (changes: Partial<EventReactionsProps>) => rerender(toTree(changes));
  return { uid, react, showModal, close, pending, update };
}

const press = (name: string) => userEvent.click(screen.getByRole('button', { name }));

// toEqual passes over keys that are undefined, so the rows need not name hours or requestId. A
// virtual occurrence gets no range on a first yes, while a single event gets ONE.
it.each<[string, Partial<EventReactionsProps>, string, unknown[]]>([
  ['a single event', {}, 'Может быть', [['maybe', { recurrenceRange: 'ONE', isRefetchEvents: false }]]],
  ['the first yes to a series', series, 'Иду', [['accept', { isRefetchEvents: false }]]],
  [
    'no popups',
    { ...series, reactionPopupsEnabled: false },
    'Не иду',
    [['decline', { isRefetchEvents: false }]],
  ],
  ['the answer that stands', { status: 'ACCEPTED' }, 'Иду', []],
])('asks nothing: %s', async (_name, props, button, calls) => {
  const { react, showModal } = draw(props);
  await press(button);
  expect([react.mock.calls, showModal.mock.calls]).toEqual([calls, []]);
});

it('asks which occurrences a changed answer is for, and repeats that very answer after a failure', async () => {
  const onError = vi.fn();
  const { uid, react, showModal, close, pending, update } = draw({ ...series, status: 'ACCEPTED', onError });
  await press('Не иду');
  // For a refusal withComment is false only where IS_TOUCH is true, so the test counts on a touch
  // device.
  const [id, popup] = showModal.mock.calls[0] ?? [];
  expect([id, popup.withComment, react.mock.calls]).toEqual(['react_event_recurrence_popup', false, []]);

  // While the question stands there, they answer on another device.
  update({ status: 'TENTATIVE' });
  // The status shown when the popup is answered is now TENTATIVE, so it does not count as a change
  // made elsewhere in the meantime, and the answer is still sent.
  react.mockRejectedValueOnce(new Error('no'));
  popup.handleReactEvent('ALL', '');
  await waitFor(() => expect(onError).toHaveBeenCalled());
  await onError.mock.calls[0]?.[1]();
  expect(close).toHaveBeenCalledTimes(1);
  expect(react.mock.calls).toEqual(
    Array(2).fill(['decline', { recurrenceRange: 'ALL', isRefetchEvents: false }]),
  );
  // Only the retry reached the mock's body, hence a single DECLINED: the retry had marked the
  // answer as pending again. The closing null shows that the mark is gone once it succeeds.
  await waitFor(() => expect([...pending, getPendingStatus(uid)]).toEqual(['DECLINED', null]));
});

// Each row ends with the answers given and the address left. Only an answer that is really given
// takes reactStatus out, and uid stays in any case.
it.each<[string, Partial<EventReactionsProps>, string, unknown[], string]>([
  ['is given once', {}, 'accepted', [['ACCEPTED', true]], '?uid=1'],
  ['waits for the reminders', { remindersLoaded: false }, 'accepted', [], '?uid=1&reactStatus=accepted'],
  ['stands already', { status: 'ACCEPTED' }, 'accepted', [], '?uid=1&reactStatus=accepted'],
  ['is no answer', {}, 'perhaps', [], '?uid=1&reactStatus=perhaps'],
])('the answer of a link %s', async (_name, props, asked, answers, search) => {
  const onSuccess = vi.fn();
  draw({ remindersLoaded: true, onSuccess, ...props }, `?uid=1&reactStatus=${asked}`);
  await waitFor(() =>
    expect([onSuccess.mock.calls, screen.getByRole('status').textContent]).toEqual([answers, search]),
  );
});

it("does not put a link's answer back over the one that the user gives afterwards, nor after a reload", async () => {
  const { react, update } = draw({ remindersLoaded: true, status: 'ACCEPTED' }, '?reactStatus=accepted');
  await press('Не иду');
  // The asked answer now differs from the status, which would set the link off if its parameter
  // were still there. The press has already removed it.
  update({ status: 'DECLINED' });
  expect(react.mock.calls).toEqual([['decline', expect.anything()]]);
  expect(screen.getByRole('status').textContent).toBe('');
});

it('shows the newest answer as the one on its way while older ones arrive, and sends it after them', async () => {
  const { react, update } = draw({});
  const arrivals: (() => void)[] = [];
  // Each sending hangs until the test calls its resolve, so the test decides when an answer
  // arrives.
  react.mockImplementation(() => new Promise<void>((resolve) => void arrivals.push(resolve)));
  const readWaiting = () => screen.getAllByRole<HTMLButtonElement>('button').map(({ disabled }) => disabled);
  for (const name of ['Иду', 'Может быть', 'Не иду']) await press(name);
  // The length must be exactly index + 1, so answers sent side by side would fail here. The
  // buttons stand in the order accept, decline, maybe: the middle true is the refusal, pressed
  // last, loading from the first round to the third.
  for (const [index, status] of (['ACCEPTED', 'TENTATIVE', 'DECLINED'] as const).entries()) {
    await waitFor(() => expect(arrivals).toHaveLength(index + 1));
    expect(readWaiting()).toEqual([false, true, false]);
    update({ status });
    await act(async () => arrivals.at(-1)?.());
  }
  await waitFor(() => expect(readWaiting()).toEqual([false, false, false]));
  expect(react.mock.calls.map(([answer]) => answer)).toEqual(['accept', 'maybe', 'decline']);
});

// The server took the first answer although its reply was lost. ACCEPTED is among the answers this
// page has sent without a verdict, so it is not mistaken for one from another device and the retry
// goes out.
it('sends a failed answer again over the ones before it, whose answers were lost', async () => {
  const onError = vi.fn();
  const { react, update } = draw({ onError });
  react.mockRejectedValue(new Error('lost'));
  for (const name of ['Иду', 'Не иду', 'Может быть']) await press(name);
  await waitFor(() => expect(onError).toHaveBeenCalled());
  update({ status: 'ACCEPTED' });
  // Clears the recorded calls but keeps the rejection, so lastCall below can only come from the
  // retry.
  react.mockClear();
  await onError.mock.lastCall?.[1]();
  expect(react.mock.lastCall).toContain('maybe');
});

// The test never calls the retry itself: the second accept is brought along by the newer answer.
// In the other order the answer to the series would come after the one to the single time.
it('makes a failed answer to a series before a newer one to a single time', async () => {
  const onError = vi.fn(() => 1);
  const { react, showModal } = draw({ ...series, onError });
  react.mockRejectedValueOnce(new Error('no'));
  await press('Иду');
  await waitFor(() => expect(onError).toHaveBeenCalled());
  await press('Может быть');
  showModal.mock.calls[0]?.[1].handleReactEvent('ONE', '');
  await waitFor(() =>
    expect(react.mock.calls.map(([answer]) => answer)).toEqual(['accept', 'accept', 'maybe']),
  );
});

it('does not send a failed answer again over the one that has replaced it', async () => {
  const onError = vi.fn<NonNullable<EventReactionsProps['onError']>>(() => 1);
  const { react, update } = draw({ status: 'TENTATIVE', onError });
  react.mockRejectedValueOnce(new Error('refused'));
  await press('Иду');
  await waitFor(() => expect(onError).toHaveBeenCalled());
  // DECLINED is neither the status shown at the press nor an answer from this page, so the retry
  // ends without sending.
  update({ status: 'DECLINED' });
  await onError.mock.calls[0]?.[1]?.();
  expect(react).toHaveBeenCalledTimes(1);
});

it("gives the hours that were answered with each attempt, and none when those are no longer the meeting's", async () => {
  const onError = vi.fn<NonNullable<EventReactionsProps['onError']>>(() => 1);
  const hours = [1, 2].map((day) => ({ from: `2024-03-0${day}T09:00Z`, to: `2024-03-0${day}T10:00Z` }));
  const { react, update } = draw({ onError, readHours: () => hours[0] ?? null });
  // The first failure can be tried again, and the retry keeps hours[0], read at the press, though
  // readHours gives hours[1] by then. The second failure comes with no retry.
  react.mockRejectedValueOnce(new Error('lost')).mockRejectedValueOnce(new AskedAnewError());
  await press('Иду');
  await waitFor(() => expect(onError).toHaveBeenCalled());
  update({ readHours: () => hours[1] ?? null });
  await onError.mock.calls[0]?.[1]?.();
  await waitFor(() => expect(onError).toHaveBeenCalledTimes(2));
  expect(onError.mock.calls[1]).toEqual([expect.any(AskedAnewError), undefined]);
  expect(react.mock.calls).toEqual(Array(2).fill(['accept', expect.objectContaining({ hours: hours[0] })]));
});
