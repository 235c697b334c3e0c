/*
 * Loads the state with size polling switched on and a window that has no height yet. It checks
 * that visibility is followed even before there is a size, and that a height which comes without
 * any resize event is still noticed.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it('follows a web view that gets its size late, and its visibility all along', async () => {
  vi.stubGlobal('innerHeight', 0);
  const flags = { 'init-resize-with-interval': true, 'window-size-state-init-check-interval': 10 };
  const { selectWindowSize } = await loadWithFlags(flags, () => import('./window-size-state'));

  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden');
  document.dispatchEvent(new Event('visibilitychange'));
  await expect.poll(selectWindowSize).toMatchObject({ height: 0, documentVisibility: 'hidden' });
  vi.stubGlobal('innerHeight', 700);
  await expect.poll(selectWindowSize).toMatchObject({ height: 700 });
});
