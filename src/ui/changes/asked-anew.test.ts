/*
 * Follows toast ids through noting and ending, to see that a toast goes only with the last uid
 * that points to it.
 */
import { expect, it, vi } from 'vitest';
import { notifyStack } from '@/ui/toasts';
import { endAskedAnew, noteAskedAnew } from './asked-anew';

it('asks for other answers until the last of them has been given, also when one is asked for twice', () => {
  const removed = vi.spyOn(notifyStack, 'removeNotify').mockReturnValue(undefined);
  noteAskedAnew(['lunch', 'tea'], 1);
  // Toast 1 loses tea to toast 2 and is kept up by lunch alone.
  noteAskedAnew(['tea'], 2);
  expect(removed).not.toHaveBeenCalled();
  endAskedAnew('lunch');
  expect(removed.mock.calls).toEqual([[1]]);
  endAskedAnew('tea');
  endAskedAnew('tea');
  expect(removed.mock.calls).toEqual([[1], [2]]);
});

it('asks for answers to several times of one series', () => {
  const removed = vi.spyOn(notifyStack, 'removeNotify').mockReturnValue(undefined);
  // The doubled uid is noted once: otherwise its second turn would end the toast that the first
  // had just noted.
  noteAskedAnew(['skiing', 'skiing'], 3);
  expect(removed).not.toHaveBeenCalled();
  endAskedAnew('skiing');
  expect(removed.mock.calls).toEqual([[3]]);
});
