export type WarningLevel = 'log' | 'warn' | 'error';

/** A message about misuse is worth reading once, not at every drawing. */
export function createOnceWarner(zone: string) {
  const written = new Set<string>();
  return (message: string, level: WarningLevel = 'warn'): void => {
    if (written.has(message)) return;
    written.add(message);
    const style = level === 'log' ? 'color: steelblue; font-style: italic' : '';
    // biome-ignore lint/suspicious/noConsole: it speaks to the developer, in development only.
    console[level](`%c[Kesto/${zone}] ${message}`, style);
  };
}
