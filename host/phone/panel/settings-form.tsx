/*
 * Shows the host's settings and applies each change at once by saving it and reloading the
 * calendar. The settings are read when the form appears and then kept as a local copy, which
 * changes update straight away. The controls hold no settings of their own, apart from the JSON
 * fields, which keep their draft text until it is saved.
 */
import { useEffect, useState } from 'react';
import { changeSettings, readSettings, resetHost, type Settings } from './control';
import { OccasionalFeatures } from './occasional-features';
import type { SectionProps } from './section-props';

export function SettingsForm({ app }: SectionProps) {
  const [settings, setSettings] = useState<Settings>();
  useEffect(() => {
    void readSettings().then(setSettings);
  }, []);
  // Until the first read is done there is nothing to fill the controls with, so nothing is drawn.
  if (!settings) return null;

  /** The page reads all of this once, as it starts. */
  const change = async (next: Partial<Settings>) => {
    // The local merge is shallow: a new appConfig replaces the old one whole, which is why the
    // "Opened" choice spreads the present record before setting 'app-mode'.
    setSettings({ ...settings, ...next });
    // Only the changed part is sent. The reload has to wait for it, or the page could start with
    // the old settings.
    await changeSettings(next);
    app.reload('calendar');
  };
  // A missing mode counts as 'portal', and so does, in the choice below, any value other than
  // 'stand-alone'.
  const mode = settings.appConfig['app-mode'] ?? 'portal';

  return (
    <div className="section settings">
      <p>
        <span className="quiet">Signed in as</span> {settings.email}
      </p>
      <Choice
        label="Features"
        value={settings.profile}
        options={{ default: 'As delivered', full: 'Everything that can be tried' }}
        onChange={(profile) => void change({ profile })}
      />
      <Choice
        label="Bridge"
        value={settings.bridgePath}
        options={{ legacy: 'Legacy: CalendarJsBridge', current: 'Current: host bridge object' }}
        onChange={(bridgePath) => void change({ bridgePath })}
      />
      <Choice
        label="Document"
        value={settings.document}
        options={{
          package: 'From the package',
          server: 'From the page server',
          'server-signed-out': 'From the page server, not signed in',
        }}
        onChange={(document) => void change({ document })}
      />
      <Choice
        label="Opened"
        value={mode === 'stand-alone' ? mode : 'portal'}
        options={{ portal: 'As a tab of the mail app', 'stand-alone': 'Alone, with a close button' }}
        onChange={(next) => void change({ appConfig: { ...settings.appConfig, 'app-mode': next } })}
      />
      <OccasionalFeatures features={settings.features} onChange={(features) => void change({ features })} />
      <JsonField
        key={JSON.stringify(settings.features)}
        label="More remote keys"
        value={settings.features}
        onSave={(features) => void change({ features })}
      />
      <JsonField
        label="More of the app's configuration"
        value={settings.appConfig}
        onSave={(appConfig) => void change({ appConfig })}
      />
      {settings.document !== 'package' && (
        <JsonField
          label="More variables of the template engine"
          value={settings.serverVariables}
          onSave={(serverVariables) => void change({ serverVariables })}
        />
      )}
      <button
        type="button"
        className="push danger"
        onClick={() => void resetHost().then(() => window.location.reload())}
      >
        Start afresh: forget all data, faults and settings
      </button>
    </div>
  );
}

interface ChoiceProps<T extends string> {
  label: string;
  value: T;
  options: Record<T, string>;
  onChange: (value: T) => void;
}

/**
 * The cast to T holds because the option values are the keys of options, which are typed by T; the
 * DOM itself knows only strings.
 */
function Choice<T extends string>({ label, value, options, onChange }: ChoiceProps<T>) {
  return (
    <label className="labelled">
      {label}
      <select className="field" value={value} onChange={(event) => onChange(event.target.value as T)}>
        {Object.entries<string>(options).map(([name, text]) => (
          <option key={name} value={name}>
            {text}
          </option>
        ))}
      </select>
    </label>
  );
}

interface JsonFieldProps {
  label: string;
  value: Record<string, unknown>;
  onSave: (value: Record<string, unknown>) => void;
}

function JsonField({ label, value, onSave }: JsonFieldProps) {
  // The text is taken from value on mounting only, so that typing is not overwritten. The field
  // for remote keys therefore has a key made of its value: a tick in OccasionalFeatures mounts it
  // anew with the new text.
  const [text, setText] = useState(() => JSON.stringify(value, null, 2));
  // Parsed on each render, so the button is enabled exactly while the draft is a record. An empty
  // record {} passes as well, and saving it clears the keys.
  const parsed = parseRecord(text);
  return (
    <label className="labelled">
      {label}
      <textarea
        className="field"
        rows={4}
        spellCheck={false}
        value={text}
        aria-invalid={!parsed}
        onChange={(event) => setText(event.target.value)}
      />
      <button type="button" className="push" disabled={!parsed} onClick={() => parsed && onSave(parsed)}>
        {parsed ? 'Save and reload' : 'This is no JSON record'}
      </button>
    </label>
  );
}

/**
 * Accepts nothing but a plain JSON record: '{"a":1}' is returned parsed, while '[1]', '5' and
 * 'null' give null, as does text that does not parse, such as a half-typed draft.
 */
function parseRecord(text: string): Record<string, unknown> | null {
  try {
    const value: unknown = JSON.parse(text);
    // typeof gives 'object' for null and for arrays too, so both are ruled out by hand.
    return typeof value === 'object' && value !== null && !Array.isArray(value)
      ? (value as Record<string, unknown>)
      : null;
  } catch {
    return null;
  }
}
