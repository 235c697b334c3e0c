/*
 * Builds the list of named start tasks; apart from reading the email, the work begins only when a
 * task's function is called. What a function returns matters: the hidden calendars, the view mode
 * and the planner choice return promises and so hold back the first screen. Tasks that load a
 * chunk of their own start it, return nothing and report a failure under their name, so a chunk
 * that does not arrive cannot block the start.
 */
import type { GraphqlClient } from '@/client/graphql';
import { isSharedCalendarTokenMode } from '@/client/page';
import { initIntranetApi, initRegionApi } from '@/client/rest';
import { getCurrentUserEmail, type UserService } from '@/client/user';
import { getSsrProps, IS_BUNDLE } from '@/config';
import {
  CALENDARS_PREFETCHING_CONFIG,
  EVENTS_PREFETCHING_CONFIG,
  FOUNDATION_ENABLED,
  IS_EMBEDDED,
  OFFLINE_ATTACHES,
} from '@/config/constants';
import { runWhenIdle } from '@/foundation/async';
import { coreLoggerDispatchSelfError } from '@/foundation/page';
import { setUpWorkers, startOffline } from '@/offline';
import { MailCoreBridge } from '@/storage/bridge';
import { AppLogsExporter } from '../log-export';
import { preloadRootView } from '../touch';
import { setUpAppearance } from './appearance/set-up-appearance';
import type { StartupTask } from './before-ready-tasks';
import { PromoManagerHolder } from './engagement/promo-manager-holder';
import { loadUser } from './load-user';
import { loadActivePlanner } from './stored-state/active-planner';
import { initHiddenCalendars } from './stored-state/hidden-calendars';

interface StartContext {
  client: GraphqlClient;
  userService: UserService;
  /** Of the start address. */
  params: Readonly<Record<string, string>>;
  /** Fulfilled when the view that the user left is known. */
  viewMode: Promise<void>;
}

/** In the order in which they begin. The first screen waits for those that return a promise. */
export function getStartupTasks({ client, userService, params, viewMode }: StartContext): StartupTask[] {
  // Read once for the whole list, so the flags and the offline part work for the same user.
  const email = getCurrentUserEmail();
  return [
    { name: 'daro-reza-bridge-init', fn: () => MailCoreBridge.get().initializeApp() },
    { name: 'app-logger', fn: () => void AppLogsExporter.setup() },
    {
      name: 'log-offline-bundle',
      // The braces matter here and in the tasks below: a function that returned its promise would
      // make the first screen wait for it.
      fn: () => {
        if (!IS_BUNDLE) return;
        runWhenIdle(async () =>
          (await import('./log-offline-bundle-on-init')).logOfflineBundleOnInit(),
        ).catch((error: unknown) => coreLoggerDispatchSelfError('log-offline-bundle', error));
      },
    },
    { name: 'appearance', fn: () => setUpAppearance(params.theme) },
    {
      name: 'rpc',
      // Nothing is returned from either call, so the first screen does not wait for them.
      fn: () => {
        initRegionApi();
        initIntranetApi();
      },
    },
    {
      name: 'flags',
      fn: () => {
        // Leaves before the import, so the chunk is not even loaded in a bundle, in an embedded
        // page or when the server's props say `noauth`.
        if (IS_BUNDLE || IS_EMBEDDED || getSsrProps()?.noauth) return;
        import('./init-flags-from-ssr-data')
          .then(({ initFlagsFromSsrData }) => initFlagsFromSsrData(email))
          .catch((error: unknown) => coreLoggerDispatchSelfError('flags', error));
      },
    },
    { name: 'workers', fn: setUpWorkers },
    { name: '3promo', fn: () => void new PromoManagerHolder().update() },
    {
      name: 'offline',
      fn: () => {
        // Either the offline part starts or prefetching may, never both. A page without an email
        // goes the second way even when `FOUNDATION_ENABLED` is on.
        if (email && FOUNDATION_ENABLED) {
          startOffline(email, client);
          return;
        }
        // One enabled config is enough to load the service, which then checks each of them again
        // before its query.
        if (!EVENTS_PREFETCHING_CONFIG.enabled && !CALENDARS_PREFETCHING_CONFIG.enabled) return;
        import('./prefetching-service')
          .then(({ PrefetchingService }) => void PrefetchingService.setup({ client }))
          .catch((error: unknown) => coreLoggerDispatchSelfError('prefetch-service', error));
      },
    },
    {
      name: 'offline-attaches',
      // Attachments may be on screen before this chunk arrives; the set-up picks those up by
      // itself, so no order has to be kept with the views.
      fn: () => {
        if (!OFFLINE_ATTACHES) return;
        import('./set-up-offline-attaches')
          .then(({ setUpOfflineAttaches }) => setUpOfflineAttaches())
          .catch((error: unknown) => coreLoggerDispatchSelfError('offline-attaches', error));
      },
    },
    { name: 'hidden-calendars', fn: async () => void (await initHiddenCalendars()) },
    { name: 'view-mode', fn: () => viewMode.then(preloadRootView) },
    { name: 'planner-switch', fn: loadActivePlanner },
    // Whoever has come by a shared link is nobody: asking would only end in a report of failure.
    { name: 'user-load', fn: () => (isSharedCalendarTokenMode ? undefined : loadUser(userService, params)) },
  ];
}
