/*
 * Copies a text and reports the outcome. The clipboard interface is tried first, and a hidden text
 * area with the older copy command second; only when both fail does the error toast appear.
 */
import { formatMessage } from '@/foundation/messages';
import { notifyStack } from '@/ui/toasts';
import { messages } from './messages';

export interface CopyOptions {
  /** Of the success toast. */
  text?: string;
  errorText?: string;
  successMessageTestId?: string;
  errorMessageTestId?: string;
  onSuccess?: () => void;
  onError?: () => void;
}

function copyThroughTextArea(text: string): void {
  // Selecting in the area takes the focus away, so it is given back at the end.
  const focused = document.activeElement;
  const area = document.createElement('textarea');
  area.value = text;
  area.contentEditable = 'true';
  Object.assign(area.style, { position: 'fixed', top: '0', opacity: '0' });
  document.body.append(area);
  try {
    area.focus();
    area.select();
    area.setSelectionRange(0, 999_999);
    // The command reports a refusal by returning false; the throw turns that into the error toast.
    if (!document.execCommand('copy')) throw new Error('copy failed');
  } finally {
    document.getSelection()?.removeAllRanges();
    area.remove();
    if (focused instanceof HTMLElement) focused.focus();
  }
}

async function writeToClipboard(text: string): Promise<void> {
  try {
    // Where the clipboard is missing altogether, this access throws, and the same catch deals with
    // it.
    await navigator.clipboard.writeText(text);
  } catch {
    // Web views often lack the clipboard, or refuse it.
    copyThroughTextArea(text);
  }
}

/** Tells the outcome in a toast, and resolves either way. */
export async function copyToClipboard(text: string, options: CopyOptions = {}): Promise<void> {
  try {
    await writeToClipboard(text);
  } catch {
    notifyStack.showError({
      error: options.errorText ?? formatMessage(messages.notCopied),
      testId: options.errorMessageTestId ?? 'copy-error',
      withButton: false,
    });
    options.onError?.();
    return;
  }
  // Outside the try, so that an error thrown from here on is not taken for a failed copy.
  notifyStack.showSuccess({
    comment: options.text ?? formatMessage(messages.copied),
    testId: options.successMessageTestId ?? 'copy-success',
  });
  options.onSuccess?.();
}
