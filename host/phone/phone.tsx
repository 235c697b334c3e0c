import './phone.css';
import { useSyncExternalStore } from 'react';
import { createRoot } from 'react-dom/client';
import { NativeApp } from './native-app';
import { readSettings } from './panel/control';
import { Panel } from './panel/panel';
import { PhoneFrame } from './phone-frame';

function Desk({ app }: { app: NativeApp }) {
  const state = useSyncExternalStore(app.store.subscribe, app.store.get);
  return (
    <div className="desk" data-theme={state.theme}>
      <PhoneFrame app={app} state={state} />
      <Panel app={app} state={state} />
    </div>
  );
}

async function start(): Promise<void> {
  const settings = await readSettings();
  const app = new NativeApp(settings.theme);
  // The web views look for it as they load.
  window.hostPhone = app;
  document.addEventListener('keydown', ({ key }) => {
    const { alert, openPart } = app.store.get();
    if (key === 'Escape' && (alert || openPart)) app.pressBack();
  });
  const root = document.getElementById('phone');
  if (root) createRoot(root).render(<Desk app={app} />);
}

void start();
