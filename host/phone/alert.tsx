/*
 * Draws an alert with up to two buttons and hands the pressed one back to the app, which gets
 * undefined from the single button shown when the dialog brings none.
 */
import { useEffect, useRef } from 'react';
import type { AlertDialog } from './dialog-text';
import type { NativeApp } from './native-app';

interface AlertProps {
  app: NativeApp;
  dialog: AlertDialog;
}

export function Alert({ app, dialog }: AlertProps) {
  const box = useRef<HTMLDivElement>(null);
  // Runs once after mounting. The box can take focus from a script only because of its tabIndex of
  // -1.
  useEffect(() => box.current?.focus(), []);
  // Keeps the negative button first; a missing one leaves no gap.
  const buttons = [dialog.negative_button, dialog.positive_button].filter((button) => button !== undefined);
  return (
    <div className="alert-space">
      <div className="alert" role="alertdialog" aria-label={dialog.title} tabIndex={-1} ref={box}>
        {dialog.title && <h2>{dialog.title}</h2>}
        {dialog.message && <p>{dialog.message}</p>}
        <footer>
          {buttons.map((button) => (
            <button
              key={button.title}
              type="button"
              data-behavior={button.behavior ?? 'default'}
              onClick={() => app.answerAlert(button)}
            >
              {button.title}
            </button>
          ))}
          {buttons.length === 0 && (
            <button type="button" onClick={() => app.answerAlert(undefined)}>
              Понятно
            </button>
          )}
        </footer>
      </div>
    </div>
  );
}
