/*
 * Queries events and calendars ahead of need, each only if its config enables it. Two timers
 * compete for the start: one runs from the set-up on, the other is begun again whenever a request
 * of the page shows up. Whichever ends first calls `run`, which stops the watching and both
 * timers, so the queries go out once. The page shares a single instance.
 */
import { addWeeks, endOfWeek, startOfWeek, subWeeks } from 'date-fns';
import type { GraphqlClient } from '@/client/graphql';
import { CalendarsQuery, descriptionFormat, FetchEvents } from '@/client/graphql/documents';
import {
  CALENDARS_PREFETCHING_CONFIG,
  EVENTS_PREFETCHING_CONFIG,
  PREFETCHING_FORCE_TIMEOUT,
  PREFETCHING_IDLE_TIMEOUT,
} from '@/config/constants';
import { noop } from '@/foundation/functions';
import { hasKey } from '@/foundation/guards';
import { AppLogger } from '@/telemetry/logger';

type Client = Pick<GraphqlClient, 'query'>;

/** Fills the cache for the views to come, when the first one has got what it asked for. */
export class PrefetchingService {
  private static instance: PrefetchingService | undefined;

  private observer: PerformanceObserver | undefined;
  private idleTimer: ReturnType<typeof setTimeout> | undefined;
  private forceTimer: ReturnType<typeof setTimeout> | undefined;

  static setup({ client }: { client: Client }): PrefetchingService {
    // A second call gets the first instance, and the client it passes is ignored.
    PrefetchingService.instance ??= new PrefetchingService(client);
    return PrefetchingService.instance;
  }

  static get(): PrefetchingService | undefined {
    return PrefetchingService.instance;
  }

  private constructor(private readonly client: Client) {
    try {
      // Set before the watching begins, so prefetching still happens if the observer is
      // unsupported or throws, or if requests keep coming and the idle timer never ends.
      this.forceTimer = setTimeout(() => this.run(), PREFETCHING_FORCE_TIMEOUT);
      this.watchRequests();
    } catch (error) {
      AppLogger.get().error('[PrefetchingService#setup] failed to setup', {
        error,
        issueKey: 'prefetch-service',
      });
    }
  }

  private watchRequests(): void {
    if (typeof PerformanceObserver === 'undefined') return;
    this.observer = new PerformanceObserver((list) => {
      if (!list.getEntries().some(isRequest)) return;
      // Each request starts the wait over. With a timeout of 1000 ms, requests seen at 0 and at
      // 400 ms lead to a run at 1400.
      clearTimeout(this.idleTimer);
      this.idleTimer = setTimeout(() => this.run(), PREFETCHING_IDLE_TIMEOUT);
    });
    this.observer.observe({ entryTypes: ['resource'] });
  }

  /** Failures are the client's to log; the views then ask for themselves. */
  private run(): void {
    // Has to precede the queries: their own requests would otherwise be observed and start the
    // idle timer for another run.
    this.observer?.disconnect();
    clearTimeout(this.idleTimer);
    clearTimeout(this.forceTimer);
    if (EVENTS_PREFETCHING_CONFIG.enabled) {
      this.client
        .query({ query: FetchEvents, variables: getEventsVariables(), fetchPolicy: 'network-only' })
        .catch(noop);
    }
    if (CALENDARS_PREFETCHING_CONFIG.enabled) {
      this.client.query({ query: CalendarsQuery, fetchPolicy: 'network-only' }).catch(noop);
    }
  }
}

function isRequest(entry: PerformanceEntry): boolean {
  // Resource entries also exist for scripts, styles and images. Those begun by `fetch` carry
  // another initiator type and do not count either.
  return hasKey(entry, 'initiatorType') && entry.initiatorType === 'xmlhttprequest';
}

function getEventsVariables() {
  // Counts of 1 and 2 give four whole weeks: the last one, the current one and the next two.
  // Without counts it is the current week alone. The borders are those of local weeks, written in
  // UTC.
  const { weeksBeforeCount = 0, weeksAfterCount = 0 } = EVENTS_PREFETCHING_CONFIG;
  const now = new Date();
  return {
    from: subWeeks(startOfWeek(now), weeksBeforeCount).toISOString(),
    to: addWeeks(endOfWeek(now), weeksAfterCount).toISOString(),
    ...descriptionFormat,
  };
}
