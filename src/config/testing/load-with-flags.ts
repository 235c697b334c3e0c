import { vi } from 'vitest';

export interface PageSetup {
  /** The app configuration that the native side injects, such as { 'is-pad': true }. */
  appConfig?: Record<string, unknown>;
  /** The host that shows the page; "touch" in the packaged document. */
  appSource?: string;
}

/**
 * Sets the flags as the remote configuration would, then loads. Modules are loaded afresh, so take everything that
 * the test uses from what `load` returns. End the test with `vi.unstubAllGlobals()`.
 *
 *     const { EVENT_NOTE_ENABLED } = await loadWithFlags({ 'event-note-enabled': true }, () => import('@/config/constants'));
 */
export async function loadWithFlags<T>(
  flags: Record<string, unknown>,
  load: () => Promise<T>,
  { appConfig = {}, appSource = 'touch' }: PageSetup = {},
): Promise<T> {
  vi.resetModules();
  vi.stubGlobal('__INJECTED_APP_CONFIG__', { config: appConfig });
  vi.stubGlobal('__CLND_CONFIG', { appSource });
  const { features, Source } = await import('@/config/features');
  features.import(flags, Source.Ostrel);
  return load();
}
