/*
 * Checks on a fake clock that the save button keeps its usual label at first and names its reason
 * for waiting only later. Each case sets the network state, renders the button and reads its text
 * twice, after one second and after two.
 */
import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { networkStatusState } from '@/client/network';
import { SaveButton } from './save-button';

afterEach(() => {
  // Unmounting comes before the real clock returns, so the button leaves under the same timers it
  // was rendered with.
  cleanup();
  vi.useRealTimers();
});

// Being offline outranks missing data, and a plain online save has no reason to give, so its label
// never changes.
it.each([
  ['a save', { isOnline: true, props: { loading: true }, text: 'Сохранить' }],
  ['a save without a network', { isOnline: false, props: { loading: true }, text: 'Ждём сеть' }],
  ['a form without calendars', { isOnline: true, props: { isDataAwaited: true }, text: 'Загружаем данные' }],
  [
    'a form without calendars and network',
    { isOnline: false, props: { isDataAwaited: true }, text: 'Ждём сеть' },
  ],
])('%s says what it waits for, but only when that takes long', (_name, { isOnline, props, text }) => {
  // The fake clock must be in place before rendering, or a delay begun on mount would run in real
  // time.
  vi.useFakeTimers();
  act(() => networkStatusState.set(() => ({ isOnline })));
  render(<SaveButton {...props} />);
  // The loading text inside the button is cut out, so that only the label is compared.
  const read = () => screen.getByRole('button').textContent?.replace('Загружается...', '');
  act(() => void vi.advanceTimersByTime(1000));
  expect(read()).toBe('Сохранить');
  act(() => void vi.advanceTimersByTime(1000));
  expect(read()).toBe(text);
});
