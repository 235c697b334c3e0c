import { startOfDay } from 'date-fns';
import { untilAborted } from '@/foundation/async';
import type { CaldavService, OfflineLogger } from '@/offline/backend';
import { sleepOn } from '../clock';
import type { MetaService, SyncBound } from '../meta/meta-service';
import type { OfflineContext } from '../offline-platform';
import type { LocalChanges } from '../queue/local-changes';
import type { LocalCopy } from '../refresh/local-copy';
import type { PageAddressBookService } from '../services/page-address-book-service';
import type { PageEventService } from '../services/page-event-service';
import type { FetchOptions, OfflineFetchService } from './offline-fetch-service';
import { type DateInterval, getIntervalSteps, getMaxSyncBound } from './window-walk';

export interface PrefetchServices {
  context: OfflineContext;
  changes: LocalChanges;
  fetchService: OfflineFetchService;
  addressbookService: PageAddressBookService;
  caldavService: CaldavService;
  eventService: PageEventService;
  localCopy: LocalCopy;
  metaService: MetaService;
}

/** One run of a prefetch task, until it ends or a change of the person's comes first. */
export class PrefetchRun {
  readonly controller = new AbortController();
  /** For requests whose answers are the point of the task. */
  readonly stored: FetchOptions = { controller: this.controller, mustBeStored: true };

  constructor(
    readonly services: PrefetchServices,
    readonly logger: OfflineLogger,
  ) {}

  async getMaxSyncBound(): Promise<SyncBound> {
    const { context, metaService } = this.services;
    return getMaxSyncBound(await metaService.getPrecacheSettings(), context.clock.now());
  }

  /** Begins no step sooner than a pause after the one before, for the sake of the server and the page. */
  async makeIntervalSteps<T>(
    fetchStep: (interval: DateInterval) => Promise<T>,
    { bound, starts, step }: { bound: SyncBound; starts?: SyncBound; step?: number },
  ): Promise<T[]> {
    const { clock, settings } = this.services.context;
    const today = startOfDay(clock.now()).getTime();
    const covered = starts ?? { past: today, future: today };
    const results: T[] = [];
    let pause = Promise.resolve();
    for (const interval of getIntervalSteps(covered, bound, step ?? settings.intervalStep)) {
      await this.makeAbortable(() => pause);
      pause = sleepOn(clock, settings.stepPauseMs);
      results.push(await this.makeAbortable(() => fetchStep(interval)));
    }
    return results;
  }

  /** The call itself goes on; only nobody waits for it any longer. */
  makeAbortable<T>(call: () => Promise<T>): Promise<T> {
    return untilAborted(this.controller.signal, call);
  }
}
