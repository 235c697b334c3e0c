/*
 * Checks the texts of a booking link: HTML becomes plain text, and a cut through an emoji drops
 * what is left of it.
 */
import { expect, it, vi } from 'vitest';
import { getDefaultEventFormState } from '@/components/form-model';
import { buildUrl } from '@/foundation/links';
import { getCreateParameters } from './booking-parameters';

vi.mock('@/config/constants', async (original) => ({
  ...(await original<object>()),
  FORMATTED_EVENT_DESCRIPTION_ENABLED: true,
}));

it('gives the intranet plain text, and no half of an emoji where a long text is cut', () => {
  const parameters = getCreateParameters({
    ...getDefaultEventFormState(),
    title: `${'а'.repeat(99)}🎉`,
    description: `<p>План &amp; <b>итоги</b></p><p>${'б'.repeat(4000 - 14)}🎉</p>`,
  });
  // The emoji takes units 100 and 101, so the cut at 100 leaves its first half, which is then
  // removed.
  expect(parameters.title).toBe('а'.repeat(99));
  expect(parameters.comment).toMatch(/^План & итоги\nб+$/);
  expect(buildUrl('/', parameters)).toContain('title=');
});
