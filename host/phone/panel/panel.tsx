/*
 * Draws the phone's control panel: a row of tabs, a few tools and the content of one chosen
 * section. The choice of section is local state, while the phone's state comes in from outside and
 * decides which web view the buttons act on. That view is worked out anew on each render and
 * handed to the section together with app, so a section follows the phone as views open and close.
 */
import './panel.css';
import logIn from 'lucide-static/icons/log-in.svg?raw';
import moon from 'lucide-static/icons/moon.svg?raw';
import rotate from 'lucide-static/icons/rotate-cw.svg?raw';
import shapes from 'lucide-static/icons/shapes.svg?raw';
import sun from 'lucide-static/icons/sun.svg?raw';
import { useState } from 'react';
import { Icon } from '../icon';
import type { NativeApp } from '../native-app';
import { getTopView, type PhoneState } from '../phone-state';
import { changeSettings } from './control';
import { FaultSwitches } from './fault-switches';
import { MapControls } from './map-controls';
import { MessageList } from './message-list';
import { ReportList } from './report-list';
import { SampleMessages } from './sample-messages';
import { SettingsForm } from './settings-form';

/**
 * The order here is the order of the tabs, and each key is the section's name in state.
 */
const sections = {
  messages: { title: 'Messages', Content: MessageList },
  reports: { title: 'Reports', Content: ReportList },
  samples: { title: 'Send', Content: SampleMessages },
  faults: { title: 'Faults', Content: FaultSwitches },
  map: { title: 'Map', Content: MapControls },
  settings: { title: 'Settings', Content: SettingsForm },
};

type SectionName = keyof typeof sections;

const links = [
  { title: 'Gallery of the controls', icon: shapes, href: '/host/gallery/' },
  { title: 'Sign-in in a browser', icon: logIn, href: '/host/gallery/?section=sign-in' },
];

export function Panel({ app, state }: { app: NativeApp; state: PhoneState }) {
  const [section, setSection] = useState<SectionName>('messages');
  // Falls back from the top view to the last one, then to the name 'calendar' when no view is
  // open, so sections get a string either way.
  const view = (getTopView(state) ?? state.views[state.views.length - 1])?.id ?? 'calendar';
  // Another tab means another component type, so React unmounts the old section and its local
  // state, such as a typed filter, is lost.
  const { Content } = sections[section];
  const otherTheme = state.theme === 'dark' ? 'light' : 'dark';

  return (
    <aside className="panel">
      <header>
        <div className="panel-tabs" role="tablist" aria-label="Panel">
          {Object.entries(sections).map(([name, { title }]) => (
            <button
              key={name}
              type="button"
              role="tab"
              className="panel-tab"
              aria-selected={name === section}
              onClick={() => setSection(name as SectionName)}
            >
              {title}
            </button>
          ))}
        </div>
        <div className="tools">
          {links.map(({ icon, ...link }) => (
            <a key={link.href} className="tool" target="_blank" rel="noreferrer" {...link}>
              <Icon svg={icon} size={18} />
            </a>
          ))}
          <button type="button" className="tool" title="Reload the page" onClick={() => app.reload(view)}>
            <Icon svg={rotate} size={18} />
          </button>
          <button
            type="button"
            className="tool"
            title={`Switch to the ${otherTheme} theme`}
            onClick={() => {
              // The first call acts on the running phone, the second passes the choice to the
              // settings and is not awaited, so the switch does not wait for it.
              app.setTheme(otherTheme);
              void changeSettings({ theme: otherTheme });
            }}
          >
            <Icon svg={otherTheme === 'dark' ? moon : sun} size={18} />
          </button>
        </div>
      </header>
      <div className="panel-content" role="tabpanel">
        <Content app={app} view={view} />
      </div>
    </aside>
  );
}
