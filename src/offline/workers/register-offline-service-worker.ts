/*
 * Registers the offline service worker and then has it keep the page and its files. The steps
 * build on each other: the user is noted, the worker is registered and becomes active, its caches
 * are cleared if the configuration says so, and only then does precaching wait for the network.
 * Failures are reported under the name of their stage instead of being thrown.
 */
import { networkStatus } from '@/client/network';
import { getCurrentUserEmail } from '@/client/user';
import {
  AVATAR_URL,
  LOGGER_PRESET_PREFIXES,
  SW_ANY_CONTENT_BLACKLISTS,
  SW_CACHENAMES_FOR_FORCE_RESET,
  SW_FORCE_CACHE_RESET,
  SW_REG_IMMEDIATE,
} from '@/config/constants';
import { coreLoggerDispatchKnownError } from '@/foundation/page';
import { resolveSwPrecacheReady } from '@/offline/status';
import {
  createSwBoxListener,
  registerSwBox,
  swBoxCacheUrls,
  swBoxClearCacheWhenActive,
} from '@/storage/workers';
import { addCalendarUser } from './calendar-users';
import { serviceWorkerMessageSender } from './delegation';
import { TabToWorkerMessageType } from './message-types';
import { registerWorkerToPageHandlers } from './page-handlers';
import { getPageUrls, getStaticUrls } from './precache-urls';

function report(stage: string): (error: unknown) => void {
  return (error) => coreLoggerDispatchKnownError('osw', error, { stage });
}

async function precache(): Promise<void> {
  // A page that has come with a release is kept by the worker that has come with it.
  await (await navigator.serviceWorker.getRegistration())?.update();
  const staticUrls = await getStaticUrls();
  // The document goes before the files. If this message fails, the files are not sent either, and
  // the whole run is repeated at a later online signal.
  await serviceWorkerMessageSender({
    type: TabToWorkerMessageType.SAVE_PAGE_CACHE,
    payload: { urls: getPageUrls() },
  });
  await swBoxCacheUrls(staticUrls);
}

/** Now or whenever the network is back, until it has worked once. */
function precacheWhenOnline(): void {
  let isBegun = false;
  networkStatus.on((isOnline) => {
    if (!isOnline || isBegun) return;
    // Set before the work starts, so that a second online signal during a run does not begin
    // another. Only a failure resets it; after a success it stays set and later signals do
    // nothing.
    isBegun = true;
    precache().then(resolveSwPrecacheReady, (error: unknown) => {
      isBegun = false;
      report('precache')(error);
    });
  });
}

/** Never fails. */
export async function registerOfflineServiceWorker(scriptUrl: string): Promise<void> {
  // At once: the next start may have only the last user's settings.
  await addCalendarUser(getCurrentUserEmail()).catch(report('user'));
  try {
    const { active } = await registerSwBox(scriptUrl, {
      immediate: SW_REG_IMMEDIATE,
      // The page's handlers are tied to the worker before registration goes on, so that a worker
      // which asks early finds someone to answer.
      beforeRegister: (worker) =>
        registerWorkerToPageHandlers((type, handler) => createSwBoxListener()(type, handler, { worker })),
      features: { tabCanTalk: true },
      config: {
        routing: {
          ANY_CONTENT_DOMAINS_BLACKLIST: SW_ANY_CONTENT_BLACKLISTS,
          ORMEK_URL: AVATAR_URL,
          STATIC_DOMAINS_WHITELIST: [],
        },
        extra: { routing: { LOGGER_PRESET_PREFIXES } },
      },
    });
    // Clearing and precaching both need a working worker. If activation fails, the catch below
    // reports it and neither is tried.
    await active;
    // A failed clearing is reported on its own and does not keep precaching from starting.
    if (SW_FORCE_CACHE_RESET)
      await swBoxClearCacheWhenActive(SW_CACHENAMES_FOR_FORCE_RESET).catch(report('clear'));
    precacheWhenOnline();
  } catch (error) {
    report('register')(error);
  }
}
