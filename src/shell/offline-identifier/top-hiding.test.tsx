/*
 * Drives the strip with fake timers and a network state set by hand, and reads the outcome mostly
 * from the class that the state hook puts on the body. Both tests begin offline, so the first
 * setOnline(true) is a real change to restored.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { networkStatusState } from '@/client/network';
import { TopHiding } from './top-hiding';

const setOnline = (isOnline: boolean) => act(() => networkStatusState.set(() => ({ isOnline })));
const wait = (ms: number) => act(() => void vi.advanceTimersByTime(ms));

beforeEach(() => {
  vi.useFakeTimers();
  setOnline(false);
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

it('goes by itself three seconds after the network is back, unless that is lost again', () => {
  render(<TopHiding withAutoIdle />);
  setOnline(true);
  // The loss at 2000 ms has to cancel the running timer, or the bar would go idle 1000 ms into the
  // next wait. The second return then gets its full 3000 ms.
  wait(2000);
  setOnline(false);
  wait(5000);
  expect([document.body.className, screen.getByRole('status').textContent]).toEqual([
    'network-lost',
    'Офлайн режим',
  ]);
  setOnline(true);
  wait(2999);
  expect(document.body.className).toBe('network-restored');
  wait(1);
  expect(document.body.className).toBe('network-idle');
});

it('without that it waits for its cross, or for a search that has found the network', () => {
  render(<TopHiding withNetSearch />);
  setOnline(true);
  wait(60_000);
  expect(document.body.className).toBe('network-restored');
  fireEvent.click(screen.getByRole('button', { name: 'Скрыть' }));
  expect(document.body.className).toBe('network-idle');

  // A search that meets the network ends in idle at once, with no restored notice to close.
  setOnline(false);
  fireEvent.click(screen.getByRole('button', { name: /Поиск сети/ }));
  setOnline(true);
  expect(document.body.className).toBe('network-idle');
});
