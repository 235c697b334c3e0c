import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, it, vi } from 'vitest';
import { initApp } from '../start-up/init-app';
import CalendarRoot from './calendar-root';

vi.mock('../start-up/init-app');

it('a start that fails is told to the native app, which would wait for ever', async () => {
  const told: unknown[][] = [];
  vi.spyOn(console, 'info').mockReturnValue();
  vi.stubGlobal('CalendarJsBridge', {
    onAppLoaded: () => told.push(['onAppLoaded']),
    onErrorOccurred: (...texts: string[]) => told.push(['onErrorOccurred', ...texts]),
  });
  const appReady = vi.fn();
  vi.stubGlobal('coreKeeper', { appReady, setVexor: vi.fn(), setTimespentsConfig: vi.fn() });
  const error = new Error('no storage');
  vi.mocked(initApp).mockRejectedValue(error);

  const container = document.createElement('div');
  await act(async () => createRoot(container).render(<CalendarRoot />));
  expect(container.innerHTML).toBe('');
  expect(appReady).toHaveBeenCalledWith(error);
  expect(told).toEqual([['onAppLoaded'], ['onErrorOccurred', 'Internet problem', 'Failed to load calendar']]);
  vi.unstubAllGlobals();
});
