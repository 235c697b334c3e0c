/*
 * Builds descriptions of native dialogs and sends them over the bridge as JSON text. A button
 * cannot carry a function, so a function is first put on the external router under a fresh name,
 * and the button carries the text that calls it. What cannot be serialized is reported to
 * telemetry and not sent.
 */
import { isString } from '@/foundation/guards';
import { MailCoreBridge } from '@/storage/bridge';
import { getVexor } from '@/telemetry/radar';
import { getExternalRouter, installHandler, type NativeHandler } from './external-router';
import { AlertStyle, type ToolbarAction, type ToolbarActionType, ToolbarLevel } from './toolbar-enums';

export interface DialogButton {
  title: string;
  behavior: AlertStyle;
  action?: ToolbarAction;
}

export interface DialogButtonOptions {
  title: string;
  behavior?: AlertStyle;
  actionType?: ToolbarActionType;
  /** A function of the page, or a deep link or fragment. */
  actionHandler?: string | NativeHandler;
}

export interface AlertDialogFields {
  title: string;
  message?: string;
  positive_button?: DialogButton;
  negative_button?: DialogButton;
}

/**
 * Nothing here takes a handler off the router again, so earlier names stay in use. The draw is
 * repeated until the name is free; otherwise a new button could replace the function of one still
 * on screen.
 */
function registerExternalRouterHandler(callback: NativeHandler): string {
  let name: string;
  do name = `remoteAdhocHandler${Math.round(Math.random() * 1_000_000)}`;
  while (name in getExternalRouter());
  return installHandler(name, callback);
}

export function buildDialogButton({
  title,
  behavior = AlertStyle.DEFAULT,
  actionType,
  actionHandler,
}: DialogButtonOptions): DialogButton {
  // Both parts are needed for an action. With either missing, or with an empty string as handler,
  // the button has only its title and behavior.
  if (!actionType || !actionHandler) return { title, behavior };
  // A string goes through as it is; only a function is registered and replaced by its calling
  // text.
  const value = isString(actionHandler) ? actionHandler : registerExternalRouterHandler(actionHandler);
  return { title, behavior, action: { type: actionType, value } };
}

export function buildAlertDialog(fields: AlertDialogFields) {
  return { type: 'dialog', dialog_type: 'alert', ...fields };
}

/** Empty when there is nothing to send. */
export function serializeDialog(description?: object | null): string {
  if (!description) {
    getVexor().send('brg-on_shw_dial_err', { dwh: { data: 'data is undefined' } });
    return '';
  }
  // Values such as a BigInt or a circular reference make JSON.stringify throw. The error ends
  // here, so showing a dialog does not break the caller.
  try {
    return JSON.stringify(description);
  } catch (error) {
    getVexor().send('brg-on_shw_dial_err', { dwh: { data: description, error } });
    return '';
  }
}

/** Asks the native side to show an alert, a toast or its menu. */
export function showNativeDialog(description?: object | null): void {
  const text = serializeDialog(description);
  // Empty text stands for a failure that has already been reported, so the bridge is not called.
  if (text) MailCoreBridge.get().showDialog(text);
}

export function showNativeToast(target: ToolbarLevel = ToolbarLevel.parent, title = ''): void {
  showNativeDialog({ type: 'dialog', target, dialog_type: 'toast', title });
}

export function showNativeNavigationMenu(): void {
  showNativeDialog({ type: 'dialog', dialog_type: 'navigation_menu' });
}
