/*
 * Drives the map of toasts by uid with made-up toast ids, and watches which of them are handed
 * over for removal.
 */
import { expect, it, vi } from 'vitest';
import { notifyStack } from '@/ui/toasts';
import { endAnswerToast, noteAnswerToast } from './answer-toasts';

it('asks for other answers until the last of them has been given, also when one is asked for twice', () => {
  const removed = vi.spyOn(notifyStack, 'removeNotify').mockReturnValue(undefined);
  noteAnswerToast(['lunch', 'tea'], 1);
  // Tea moves on to toast 2, but lunch still points to toast 1, which therefore stays.
  noteAnswerToast(['tea'], 2);
  expect(removed).not.toHaveBeenCalled();
  endAnswerToast('lunch');
  expect(removed.mock.calls).toEqual([[1]]);
  endAnswerToast('tea');
  // The uid has left the map by now, so this second call removes nothing.
  endAnswerToast('tea');
  expect(removed.mock.calls).toEqual([[1], [2]]);
});

it('asks for answers to several times of one series', () => {
  const removed = vi.spyOn(notifyStack, 'removeNotify').mockReturnValue(undefined);
  noteAnswerToast(['skiing', 'skiing'], 3);
  expect(removed).not.toHaveBeenCalled();
  endAnswerToast('skiing');
  expect(removed.mock.calls).toEqual([[3]]);
});
