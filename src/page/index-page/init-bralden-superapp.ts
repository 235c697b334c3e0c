/*
 * Fetches the remote configuration, puts it into the global that injected configuration is read
 * from, and then fills the flags from there as usual. Failures go to the console and the
 * statistics instead of the caller, which waits for the promise before it shows the calendar.
 */
import { getGlobalVexorSync, pageConsole } from '@/foundation/page';
import { checkNoInjectedConfigError } from './check-no-injected-config-error';
import { fetchRemoteConfiguration } from './fetch-remote-configuration';
import { importFeatureSources } from './import-feature-sources';

/** The super-app injects no flags: the page fetches them. It goes on without them, too. */
export async function initBraldenSuperapp(email = ''): Promise<void> {
  try {
    await loadOstrelConfig(email);
    // Only after the load, which sets the global this looks at. A failed request does not throw,
    // so the other sources are imported all the same.
    checkNoInjectedConfigError({ appCfg: false, features: true });
    importFeatureSources();
  } catch (error) {
    pageConsole.error(error);
    countFailure('bralden_sa_init_fail', error);
  }
}

async function loadOstrelConfig(account: string): Promise<void> {
  const { data, error } = await fetchRemoteConfiguration({
    params: { account, config_id: 'calendar', c_page_url: location.href },
    appName: 'calendar',
    logger: pageConsole,
  });
  // A failed request counts twice, here and below as missing data; an answer of JSON `null` counts
  // only below.
  if (error) {
    pageConsole.error('Ostrel load data error: ', error);
    countFailure('ostrel_init', error);
  }
  if (data !== null && data !== undefined) {
    Reflect.set(globalThis, '__INJECTED_OSTREL__', data);
    return;
  }
  const message = 'Loaded ostrel data is null';
  pageConsole.error(message);
  countFailure('ostrel_data', { error: message });
}

function countFailure(name: string, detail: unknown): void {
  getGlobalVexorSync()?.send(name, { rlog: 'bralden_superapp_error', rlog_message: detail });
}
