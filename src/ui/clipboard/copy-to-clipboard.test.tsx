/*
 * Exercises the fallback with a replaced copy command that succeeds or fails, and expects one
 * toast and no leftover text area.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { notifyStack } from '@/ui/toasts';
import { copyToClipboard } from './copy-to-clipboard';

afterEach(() => void vi.restoreAllMocks());

it.each([
  ['showSuccess', true],
  ['showError', false],
] as const)(
  'copies through a text area where there is no clipboard, and ends in %s',
  async (toast, succeeds) => {
    const shown = vi.spyOn(notifyStack, toast).mockReturnValue(1);
    let selected: string | undefined;
    document.execCommand = () => {
      // The area exists only while the command runs, so its value has to be read in here.
      selected = document.querySelector('textarea')?.value;
      return succeeds;
    };
    await copyToClipboard('https://example.com', {});
    expect(selected).toBe('https://example.com');
    expect(shown).toHaveBeenCalledOnce();
    expect(document.querySelector('textarea')).toBeNull();
  },
);
