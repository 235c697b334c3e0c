/*
 * Describes the dialogs a page can ask the phone to show, and reads them from JSON text, with null
 * for what is not a dialog.
 */
import type { ToolbarAction } from './toolbar-layout';

export interface DialogButton {
  title: string;
  behavior?: 'default' | 'cancel' | 'destructive';
  action?: ToolbarAction;
}

export interface AlertDialog {
  dialog_type: 'alert';
  title?: string;
  message?: string;
  positive_button?: DialogButton;
  negative_button?: DialogButton;
}

export type NativeDialog =
  | AlertDialog
  | { dialog_type: 'toast'; title: string; target: 'parent' | 'child' }
  | { dialog_type: 'navigation_menu' };

/** Null for the empty text of a page that could not describe its dialog. */
export function parseDialog(text: unknown): NativeDialog | null {
  if (typeof text !== 'string') return null;
  try {
    const dialog = JSON.parse(text) as NativeDialog & { type?: string };
    // The text null parses, but reading its type throws, so it also ends as null.
    return dialog.type === 'dialog' ? dialog : null;
  } catch {
    return null;
  }
}
