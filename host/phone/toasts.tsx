/*
 * Lists the toasts it is given and lets the app start each one when its card appears.
 */
import { useEffect } from 'react';
import type { NativeApp } from './native-app';
import type { Toast } from './phone-state';

interface ToastsProps {
  app: NativeApp;
  toasts: readonly Toast[];
}

export function Toasts({ app, toasts }: ToastsProps) {
  return (
    <div className="toasts" role="status">
      {toasts.map((toast) => (
        <ToastCard key={toast.id} app={app} toast={toast} />
      ))}
    </div>
  );
}

function ToastCard({ app, toast }: { app: NativeApp; toast: Toast }) {
  // What startToast returns serves as the effect's cleanup. A new toast object with the same id
  // does not start it again.
  useEffect(() => app.startToast(toast.id), [app, toast.id]);
  return <p>{toast.text}</p>;
}
