/*
 * Draws the whole phone from one state object: status bar, screens, tabs, system bar and whatever
 * lies over them. The frame keeps none of that state itself; presses go to app, and new state
 * arrives as props. Web views are drawn in list order whichever tab is chosen, so going to the
 * mail tab does not unmount them.
 */
import calendarDays from 'lucide-static/icons/calendar-days.svg?raw';
import mail from 'lucide-static/icons/mail.svg?raw';
import vibrate from 'lucide-static/icons/vibrate.svg?raw';
import wifi from 'lucide-static/icons/wifi.svg?raw';
import wifiOff from 'lucide-static/icons/wifi-off.svg?raw';
import { useEffect, useState } from 'react';
import { Alert } from './alert';
import { DatePicker } from './date-picker';
import { Icon } from './icon';
import { keepFocus } from './keep-focus';
import { MailScreen } from './mail-screen';
import type { NativeApp } from './native-app';
import { OtherAppScreen } from './outside-screens';
import { getTopView, type PhoneState } from './phone-state';
import { SideMenu } from './side-menu';
import { getShownDay } from './title-bar';
import { WebViewScreen } from './web-view-screen';

/**
 * as const keeps the ids as literal types, so openTab is given 'mail' or 'calendar' and not just
 * any string.
 */
const tabs = [
  { id: 'mail', title: 'Почта', icon: mail },
  { id: 'calendar', title: 'Календарь', icon: calendarDays },
] as const;

/**
 * The first view is the base, and any later one counts as a pop-up. The tabs show only while
 * exactly one view is open and nothing from outside covers it. A haptic's id is the key of its
 * output, so a repeat with the same text still makes a new element.
 */
export function PhoneFrame({ app, state }: { app: NativeApp; state: PhoneState }) {
  // Matched by identity against state.views to set isTop, so it has to be one of those objects and
  // not a copy. It can be missing, hence the checks before the side menu and the date picker.
  const top = getTopView(state);
  return (
    <main className="phone">
      <div className="glass">
        <StatusBar isOnline={state.isOnline} />
        <div className="screens">
          {state.views.map((view, index) => (
            <WebViewScreen
              key={view.id}
              app={app}
              view={view}
              state={state}
              isTop={view === top}
              isPopup={index > 0}
            />
          ))}
          {state.tab === 'mail' && <MailScreen app={app} opened={state.mailView} />}
          {state.outside && (
            <OtherAppScreen screen={state.outside} onClose={() => app.store.change({ outside: null })} />
          )}
        </div>
        {state.views.length === 1 && !state.outside && (
          <nav className="tabs" aria-label="Разделы приложения">
            {tabs.map(({ id, title, icon }) => (
              <button
                key={id}
                type="button"
                aria-current={state.tab === id ? 'page' : undefined}
                onClick={() => app.openTab(id)}
              >
                <Icon svg={icon} />
                {title}
              </button>
            ))}
          </nav>
        )}
        <div className="system-bar">
          <button
            type="button"
            aria-label="Назад"
            title="Back"
            onMouseDown={keepFocus}
            onClick={() => app.pressBack()}
          >
            <svg viewBox="0 0 16 16" width="16" height="16" aria-hidden="true">
              <path
                d="M12 2.5 3.5 8l8.5 5.5z"
                fill="none"
                stroke="currentColor"
                strokeWidth="1.6"
                strokeLinejoin="round"
              />
            </svg>
          </button>
          <i />
        </div>
        {top && state.openPart === 'navigation' && <SideMenu app={app} view={top} />}
        {top && state.openPart === 'dates' && (
          <DatePicker
            selected={getShownDay(top)}
            onPick={(day) => app.pickDate(top.id, day)}
            onClose={() => app.store.change({ openPart: null })}
          />
        )}
        {state.alert && <Alert app={app} dialog={state.alert.dialog} />}
      </div>
      {state.haptic && (
        <output className="haptic" key={state.haptic.id}>
          <Icon svg={vibrate} size={18} />
          {describeHaptic(state.haptic.text)}
        </output>
      )}
    </main>
  );
}

function StatusBar({ isOnline }: { isOnline: boolean }) {
  const [now, setNow] = useState(() => new Date());
  // The clock shows only hours and minutes, so a tick every five seconds leaves it about that far
  // behind at most.
  useEffect(() => {
    const timer = setInterval(() => setNow(new Date()), 5000);
    return () => clearInterval(timer);
  }, []);
  return (
    <div className="status-bar">
      <time>{now.toLocaleTimeString('ru', { hour: '2-digit', minute: '2-digit' })}</time>
      <span className="camera" />
      <Icon svg={isOnline ? wifi : wifiOff} size={15} />
      <span className="battery" />
    </div>
  );
}

function describeHaptic(text: string): string {
  // Takes the digits after the first "effect" key: {"android":{"effect":16}} gives "effect 16".
  // The match is a string, so an effect of 0 is truthy and shown too. Text without such a number
  // is shown as it came.
  const effect = /"effect":\s*(\d+)/.exec(text)?.[1];
  return effect ? `effect ${effect}` : text;
}
