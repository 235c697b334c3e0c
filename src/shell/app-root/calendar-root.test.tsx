/*
 * Renders the root over a start that is made to reject, and checks what reaches the page, the core
 * keeper and the native bridge.
 */
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, it, vi } from 'vitest';
import { initApp } from '../start-up/init-app';
import CalendarRoot from './calendar-root';

vi.mock('../start-up/init-app');
vi.mock('../touch/touch-app', () => ({ TouchApp: () => null }));

it('a start that fails ends in an apology, and takes the native spinner away', async () => {
  // Both bridge stubs write into this one list, so it also records their order.
  const told: unknown[][] = [];
  vi.spyOn(console, 'info').mockReturnValue();
  vi.stubGlobal('CalendarJsBridge', {
    onAppLoaded: () => told.push(['onAppLoaded']),
    HideSpinner: () => told.push(['HideSpinner']),
  });
  const appReady = vi.fn();
  vi.stubGlobal('coreKeeper', { appReady, setVexor: vi.fn(), setTimespentsConfig: vi.fn() });
  const error = new Error('no storage');
  vi.mocked(initApp).mockRejectedValue(error);

  const container = document.createElement('div');
  // The awaited act lets the rejection and the state change after it finish before the checks.
  await act(async () => createRoot(container).render(<CalendarRoot />));
  expect(container.textContent).toContain('Уже чиним');
  expect(appReady).toHaveBeenCalledWith(error);
  // The app reports itself loaded before it takes the spinner away.
  expect(told).toEqual([['onAppLoaded'], ['HideSpinner']]);
  expect(document.body.className).toBe('theme-light');
  vi.unstubAllGlobals();
});
