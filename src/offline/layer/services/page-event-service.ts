import { chunk, debounce } from 'es-toolkit';
import {
  type EventRecord,
  type EventReference,
  EventService,
  type EventServiceInit,
  makeOid,
  type OfflineLogger,
  type ServerEvent,
  toRecords,
  type WriteEventsOptions,
} from '@/offline/backend';
import type { OfflineContext } from '../offline-platform';
import type { OfflineFetchService } from '../prefetch/offline-fetch-service';
import { type LocalChanges, UnsentChangesError } from '../queue/local-changes';
import { reportFailure } from '../report-failure';
import { delegateMethods } from './delegate-methods';

export const URIS_PER_REQUEST = 100;
/** Handing a full month to the worker at once would hold the page up noticeably. */
const EVENTS_PER_WRITE = 200;

/** An event by its key that the server may no longer have. */
type Candidate = readonly [oid: string, uri: EventReference];

interface PageEventServiceInit extends Omit<EventServiceInit, 'loggerSpace'> {
  fetchService: OfflineFetchService;
  changes: LocalChanges;
}

function toOid({ uid, calendar, recurrenceID }: ServerEvent): string {
  return makeOid(uid, calendar.uid, recurrenceID);
}

/** Writes fetched events through the worker, and asks the server about series that were not among them. */
export class PageEventService extends EventService {
  readonly revalidateRecurrentEvents: (() => void) & { cancel(): void };
  private readonly candidatesToDelete = new Map<string, EventReference>();
  private readonly pageLogger: OfflineLogger;

  constructor(
    private readonly page: PageEventServiceInit,
    private readonly context: OfflineContext,
  ) {
    super({ ...page, loggerSpace: context.loggerSpace });
    delegateMethods<EventService>(this, context.delegate, {
      writeEvents: 'writeEvents',
      writeEventsDumb: 'writeEventsDumb',
      writeCopies: 'writeCopies',
      followZone: 'followZone',
    });
    this.pageLogger = context.loggerSpace.scope('offline-back');
    this.revalidateRecurrentEvents = debounce(() => {
      const candidates = this.takeCandidatesToDelete();
      if (candidates.length > 0) void this.deleteNotExistingCandidatesByQuery(candidates);
    }, context.settings.revalidationDelayMs);
  }

  async writeAndRevalidateEvents(options: WriteEventsOptions): Promise<void> {
    const [events = [], ...others] = chunk(options.events, EVENTS_PER_WRITE);
    for (const part of others) await this.writeEventsDumb({ events: part });
    const storedOids = others.flat().map(toOid);
    const { candidatesToDelete } = await this.writeEvents({ ...options, events, storedOids });
    for (const [oid, uri] of Object.entries(candidatesToDelete)) this.candidatesToDelete.set(oid, uri);
    this.revalidateRecurrentEvents();
  }

  /** As the server has them by now, without those that are gone. */
  async fetchAnew(uris: readonly EventReference[]): Promise<EventRecord[]> {
    const answers = await Promise.all(
      chunk(uris, URIS_PER_REQUEST).map((part) => this.page.fetchService.fetchEventsByUris(part)),
    );
    // A time that nobody has changed by itself any more is in the record of its series.
    const stored = answers.flat().filter(({ isVirtual }) => !isVirtual);
    return toRecords(stored, this.pageLogger);
  }

  /** Series that answers have left out, and that nobody has asked the server about yet. */
  takeCandidatesToDelete(): Candidate[] {
    const candidates = [...this.candidatesToDelete];
    this.candidatesToDelete.clear();
    return candidates;
  }

  /** Never fails; says of each request how it went. */
  deleteNotExistingCandidatesByQuery(
    candidates: readonly Candidate[],
  ): Promise<PromiseSettledResult<void>[]> {
    this.pageLogger.info('[offline event bff] call delete not existing candidates by query', { candidates });
    return Promise.allSettled(
      chunk(candidates, URIS_PER_REQUEST).map((part) =>
        this.checkCandidates(part).catch((error: unknown) => {
          // The next sync takes them up again.
          for (const [oid, uri] of part) this.candidatesToDelete.set(oid, uri);
          if (!(error instanceof UnsentChangesError)) this.report(part, error);
          throw error;
        }),
      ),
    );
  }

  private async checkCandidates(candidates: readonly Candidate[]): Promise<void> {
    const { changes, fetchService } = this.page;
    const base = await changes.getAnswerBase();
    // Those that the server still has are stored on their way here.
    const events = await fetchService.fetchEventsByUris(
      candidates.map(([, uri]) => uri),
      { mustBeStored: true },
    );
    const exists = events.map(toOid);
    const notExists = candidates
      .filter(([oid, { uid, calendar }]) => !exists.includes(oid) && !base.heldBack.hasEvent(uid, calendar))
      .map(([oid]) => oid);
    this.pageLogger.info('[offline event bff] delete not existing candidates by query run chunk', {
      chunk: candidates,
      notExists,
      exists,
    });
    if (notExists.length > 0)
      await changes.storeAnswer(base, () => this.deleteEventsByOids({ oids: notExists }));
  }

  private report(candidates: readonly Candidate[], error: unknown): void {
    const message = '[offline event bff] delete not existing candidates by query error';
    reportFailure(this.context, this.pageLogger, message, error, {
      detail: { chunk: candidates },
      issueKey: 'offline-runtime-sync',
      ignore: ['network'],
    });
  }
}
