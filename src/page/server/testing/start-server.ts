import { JSDOM } from 'jsdom';
import { vi } from 'vitest';
import type { ContextData } from '../context';

const bundles = {
  entries: { app: ['js/app.js', 'css/app.css'] },
  chunks: {
    Other: ['js/other.js'],
    TouchApp: ['js/shell.js', 'js/touch.js?v=1', 'css/touch.css'],
    YearPage: ['js/shell.js'],
  },
};

const read = (data: ContextData, name: string, fallback: unknown) => (name in data ? data[name] : fallback);

/** A fresh runtime of the page server under an engine. End the test with `vi.unstubAllGlobals()`. */
export async function startServer(packaging = 'web') {
  vi.resetModules();
  vi.stubEnv('VITE_PACKAGING', packaging);
  // Named here so that the end of the test removes what the server puts in their place.
  for (const name of ['parvo', 'document', 'navigator', 'require']) vi.stubGlobal(name, undefined);
  vi.stubGlobal('__get', read);
  vi.stubGlobal('__slot', (data: ContextData, id: number, fallback: unknown) =>
    read(data, `SLOT_${id}`, fallback),
  );
  vi.stubGlobal('__sv', Object.assign);
  (await import('../calendar/start-calendar-server')).startCalendarServer(bundles);
  vi.unstubAllEnvs();
  return (path: string, variables: ContextData = {}): string => ask(toVariables(path, variables));
}

/** The same record as the engine would hand over; the server may write into it. */
export function toVariables(path: string, variables: ContextData): ContextData {
  const query = [...new URLSearchParams(path.split('?')[1])].map(([name, value]) => [`GET_${name}`, value]);
  return { HOST: 'calendar.korvalo.example', CurrentURL: path, ...Object.fromEntries(query), ...variables };
}

export function ask(variables: ContextData): string {
  return Reflect.get(globalThis, 'parvo')(variables);
}

export function withFlags(flags: object): ContextData {
  return { frontend_features: JSON.stringify({ chronel: flags }) };
}

export function parseDocument(html: string) {
  const { document } = new JSDOM(html).window;
  return {
    document,
    json: (id: string) => JSON.parse(document.getElementById(id)?.textContent ?? 'null'),
    list: (selector: string, attribute: string) =>
      [...document.querySelectorAll(selector)].map((found) => found.getAttribute(attribute)),
  };
}
