/*
 * Renders the decline, delete and edit popups for a repeating event and checks what their handlers
 * receive after a range is picked and the button pressed. The radios are found by their Russian
 * labels and the button by its role alone, so changed wording or a second button breaks these
 * tests. The network state is shared by the whole module, so the offline test has to put it back.
 */
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, it, onTestFinished, vi } from 'vitest';
import { networkStatusState } from '@/client/network';
import { DeleteRecurrencePopup } from './delete-popups';
import { EditRecurrencePopup } from './edit-popups';
import { DeclineRecurrencePopup } from './reaction-popups';

afterEach(cleanup);

const uri = { uid: 'A', calendar: 'C', recurrenceID: '2027-03-17T07:00:00.000Z' };
const update = { uri, event: { title: 'Планёрка' }, recurrence: { freq: 'DAILY' } };

/**
 * `getByRole` throws unless exactly one element matches, so a range that is not offered fails here
 * and not in a later assertion.
 */
const choose = (name: string) => fireEvent.click(screen.getByRole('radio', { name }));
const accept = () => fireEvent.click(screen.getByRole('button'));

// Hiding ONE moves the preselected range to FOLLOWING, and hiding ALL has no effect. No radio is
// clicked, so the answer also proves which range is selected at the start.
it.each([
  ['ONE', ['FOLLOWING', 'ALL']],
  ['FOLLOWING', ['ONE', 'ALL']],
  ['ALL', ['ONE', 'FOLLOWING', 'ALL']],
] as const)(
  'told to hide %s, offers %j and answers with the first and a comment of 1000 letters',
  (hideRange, offered) => {
    const onAnswer = vi.fn();
    render(<DeclineRecurrencePopup hideRange={hideRange} handleReactEvent={onAnswer} />);
    expect(screen.getAllByRole<HTMLInputElement>('radio').map(({ value }) => value)).toEqual(offered);
    fireEvent.change(screen.getByPlaceholderText('Причина отказа'), { target: { value: 'я'.repeat(1500) } });
    accept();
    expect(onAnswer).toHaveBeenCalledWith(offered[0], 'я'.repeat(1000));
  },
);

// For a single occurrence `recurrenceID` is sent along, for the whole series it is left out.
// `toStrictEqual` would also reject a key that is present but undefined.
it.each([
  ['Только это событие', { ...uri, recurrenceRange: 'ONE' }],
  ['Все события', { uid: 'A', calendar: 'C', recurrenceRange: 'ALL' }],
])('deletes "%s" once, however often it is pressed', (range, input) => {
  const onDelete = vi.fn();
  render(<DeleteRecurrencePopup event={uri} handleDeleteEvent={onDelete} />);
  expect(screen.queryByRole('textbox')).toBeNull();
  choose(range);
  accept();
  accept();
  expect(onDelete.mock.calls.map(([sent]) => sent)).toStrictEqual([input]);
});

it('says that a deletion waits for the network', async () => {
  networkStatusState.set(() => ({ isOnline: false }));
  // Registered before rendering, so the network comes back even if an assertion below fails.
  onTestFinished(() => void networkStatusState.set(() => ({ isOnline: true })));
  render(<DeleteRecurrencePopup event={uri} handleDeleteEvent={() => {}} />);
  accept();
  const button = await screen.findByRole<HTMLButtonElement>(
    'button',
    { name: 'Ждём сеть' },
    { timeout: 5000 },
  );
  expect(button.disabled).toBe(true);
});

// With ONE the `recurrence` rule is dropped from the update, with FOLLOWING it is kept. The hidden
// comment still arrives as an empty string.
it.each([
  ['Только это событие', { uri, recurrenceRange: 'ONE' }],
  ['Это и последующие события', { ...update, recurrenceRange: 'FOLLOWING' }],
])('changes "%s", and can be pressed again after a failure', async (range, expected) => {
  const onUpdate = vi.fn().mockRejectedValue(new Error('refused'));
  render(
    <EditRecurrencePopup event={update} updatedFields={['title']} handleUpdateEvent={onUpdate} hideComment />,
  );
  choose(range);
  accept();
  const event = { ...expected, event: { title: 'Планёрка', comment: '' } };
  expect(onUpdate.mock.calls).toStrictEqual([[{ event, updatedFields: ['title'] }]]);
  await waitFor(() => expect(screen.getByRole<HTMLButtonElement>('button').disabled).toBe(false));
});
