import { partition } from 'es-toolkit';
import { noop } from '@/foundation/functions';
import { sleepOn } from '../clock';
import type { RefusedChange } from '../meta/meta-service';
import type { OfflineContext } from '../offline-platform';
import type { ChangesState, LocalChanges } from '../queue/local-changes';
import type { HeldBack, StuckChanges } from '../queue/sending-plan';

/** A web view that closes sooner has shown its toast to nobody, and leaves the telling to the next. */
const NOTICE_SEEN_MS = 5000;
/** Each form is a web view of its own, and need not tell at once what the calendar beneath it has told long ago. */
const OLD_NEWS_AFTER_MS = 30_000;
const NEXT_WRITE_MS = 60_000;

interface NoticeActions {
  retry: () => void;
  giveUp: (stuck: StuckChanges) => Promise<void>;
}

/** What the person is told of changes that are late, refused or through at last. */
export class SyncNotices {
  /** Whether the last toast says that changes wait. */
  isDelayShown = false;
  private readonly toldRefusals = new Set<string>();
  /** Of which the last toast about a delay speaks. It could name none if the database was silent. */
  private toldStuck = new Set<string>();
  private toldTitles: readonly string[] = [];
  private tellsOldNews = false;
  private isDisposed = false;

  constructor(
    private readonly changes: LocalChanges,
    private readonly context: OfflineContext,
    private readonly actions: NoticeActions,
  ) {}

  /** `look` is for what was not worth telling until then. */
  start(look: () => void): void {
    this.context.clock.after(OLD_NEWS_AFTER_MS, () => {
      this.tellsOldNews = true;
      look();
    });
  }

  dispose(): void {
    this.isDisposed = true;
  }

  isAnyUntold({ refused }: Pick<ChangesState, 'refused'>): boolean {
    return refused.some(({ uid }) => !this.toldRefusals.has(uid));
  }

  /** Tells of the changes that will never arrive, whichever tab has sent them. Gives whether there are any. */
  async reportRefusals(): Promise<boolean> {
    const state = await this.changes.read().catch(noop);
    const refused = state?.refused.filter(({ uid }) => !this.toldRefusals.has(uid)) ?? [];
    if (refused.length === 0) return false;
    for (const { uid } of refused) this.toldRefusals.add(uid);
    // Not waited for: nobody may be looking at this page for hours.
    this.tellRefusals(refused).catch(noop);
    return true;
  }

  tellEnd(notice: 'success' | 'over'): void {
    this.isDelayShown = false;
    this.context.showSyncNotice(notice);
  }

  tellDelay(heldBack: HeldBack, stuck: StuckChanges = {}): void {
    const { giveUp, retry } = this.actions;
    const logger = this.context.loggerSpace.scope('offline-data-sync');
    this.isDelayShown = true;
    this.toldStuck = new Set(Object.keys(stuck));
    this.toldTitles = heldBack.titles;
    this.context.showSyncNotice('failed', {
      titles: heldBack.titles,
      retry,
      giveUp: heldBack.isEmpty
        ? undefined
        : () => {
            this.isDelayShown = false;
            giveUp(stuck).catch((error: unknown) => {
              logger.error('failed to give changes up', { error });
              this.tellDelay(heldBack, stuck);
            });
          },
    });
  }

  tellOfStuck({ heldBack, stuck }: ChangesState): void {
    // What was built on them since the last toast would be given up with them.
    const isMore = heldBack.titles.some((title) => !this.toldTitles.includes(title));
    const isNews = Object.entries(stuck).some(([uid, { turns }]) =>
      this.toldStuck.has(uid) ? isMore : turns === 1 || this.tellsOldNews,
    );
    if (!heldBack.isEmpty && isNews) this.tellDelay(heldBack, stuck);
  }

  /** One web view is enough. The next one tells it again only if this one closes before anybody can have read it. */
  private async tellRefusals(refused: readonly RefusedChange[]): Promise<void> {
    const { clock, showSyncNotice, whenVisible, withLock } = this.context;
    await whenVisible();
    await withLock('calendar-offline-refusals', async () => {
      const state = await this.changes.read().catch(noop);
      const untold = refused.filter(({ uid }) => state?.refused.some((other) => other.uid === uid) ?? true);
      if (untold.length === 0 || this.isDisposed) return;
      const [partial, whole] = partition(untold, ({ leftOut }) => leftOut !== undefined);
      if (whole.length > 0) showSyncNotice('refused', { titles: whole.flatMap(({ title }) => title ?? []) });
      if (partial.length > 0)
        showSyncNotice('partial', { leftOut: partial.flatMap(({ leftOut }) => leftOut ?? []) });
      await sleepOn(clock, NOTICE_SEEN_MS);
      await this.forgetRefusals(untold.map(({ uid }) => uid));
    });
  }

  /** Again and again until it is written down, or the next page would tell the same. */
  private async forgetRefusals(uids: readonly string[]): Promise<void> {
    if (this.isDisposed) return;
    await this.changes.forgetRefusals(uids).catch(() => {
      this.context.clock.after(NEXT_WRITE_MS, () => void this.forgetRefusals(uids));
    });
  }
}
