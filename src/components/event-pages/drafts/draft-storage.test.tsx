import { expect, it, vi } from 'vitest';
import { changeStoredDrafts, getDraftsFromStorage } from './draft-storage';

it('keeps no draft while nobody knows whose it is: the next person without a name would find it', async () => {
  vi.stubGlobal('CURRENT_USER', { email: '' });
  expect(await changeStoredDrafts(() => ({}))).toBe(false);
  expect(await getDraftsFromStorage()).toBeNull();

  vi.stubGlobal('CURRENT_USER', { email: 'anna@korvalo.example' });
  expect(await changeStoredDrafts(() => ({}))).toBe(true);
  expect(await getDraftsFromStorage()).toEqual({});
});
