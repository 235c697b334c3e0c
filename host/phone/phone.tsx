/*
 * Starts the phone: it settles the theme with the server, builds the app with it, puts the app on
 * the window and then renders the desk. The desk reads the whole state from the app's store, so a
 * store change redraws both the phone and the panel. Whether the panel lies over the phone is kept
 * in the component instead.
 */
import './phone.css';
import sliders from 'lucide-static/icons/sliders-horizontal.svg?raw';
import cross from 'lucide-static/icons/x.svg?raw';
import { useState, useSyncExternalStore } from 'react';
import { createRoot } from 'react-dom/client';
import { Icon } from './icon';
import { NativeApp } from './native-app';
import { changeSettings, readSettings } from './panel/control';
import { Panel } from './panel/panel';
import { PhoneFrame } from './phone-frame';
import type { Theme } from './phone-state';
import { ignoreSecondTaps } from './second-taps';

function Desk({ app }: { app: NativeApp }) {
  const state = useSyncExternalStore(app.store.subscribe, app.store.get);
  // Only in a narrow window: a wide one has room for both.
  const [isPanelOver, setIsPanelOver] = useState(false);
  return (
    <div className="desk" data-theme={state.theme} data-panel-over={isPanelOver}>
      <PhoneFrame app={app} state={state} />
      <button
        type="button"
        className="panel-switch"
        aria-label="Panel"
        aria-expanded={isPanelOver}
        onClick={() => setIsPanelOver(!isPanelOver)}
      >
        <Icon svg={isPanelOver ? cross : sliders} size={18} />
      </button>
      <Panel app={app} state={state} />
    </div>
  );
}

/** The server knows it before the first web view asks for its configuration. */
async function settleTheme(): Promise<Theme> {
  const settings = await readSettings();
  const theme = matchMedia('(prefers-color-scheme: dark)').matches ? 'dark' : 'light';
  // A chosen theme wins over the system's. With "light" stored but not chosen and a dark system,
  // "dark" is written and isThemeChosen stays false, so the next start follows the system again.
  if (settings.isThemeChosen || settings.theme === theme) return settings.theme;
  await changeSettings({ theme, isThemeChosen: false });
  return theme;
}

async function start(): Promise<void> {
  const app = new NativeApp(await settleTheme());
  // The web views look for it as they load.
  window.hostPhone = app;
  ignoreSecondTaps(app.store);
  document.addEventListener('keydown', ({ key }) => {
    // Read at the key press, because the store replaces its state object at each change.
    const { alert, openPart } = app.store.get();
    if (key === 'Escape' && (alert || openPart)) app.pressBack();
  });
  const root = document.getElementById('phone');
  if (root) createRoot(root).render(<Desk app={app} />);
}

void start();
