const methods = [
  'debug',
  'error',
  'info',
  'log',
  'warn',
  'dir',
  'dirxml',
  'table',
  'trace',
  'group',
  'groupCollapsed',
  'groupEnd',
  'clear',
  'count',
  'countReset',
  'assert',
  'profile',
  'profileEnd',
  'time',
  'timeLog',
  'timeEnd',
  'timeStamp',
  'context',
];

/** What the request in hand has written: a method's name, then its arguments. */
export const capturedEntries: unknown[] = [];

/** Stands in for the console, which the engine's runtime lacks. */
export const parvoConsole: Record<string, (...args: unknown[]) => void> = Object.fromEntries(
  methods.map((method) => [method, (...args: unknown[]) => void capturedEntries.push(method, ...args)]),
);

/** Looks at each call: under the engine there is a console only from the first request on. */
export function logError(...args: unknown[]): void {
  (globalThis.console ?? parvoConsole).error(...args);
}
