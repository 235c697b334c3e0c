import { partition, pick, uniq } from 'es-toolkit';
import { noop } from '@/foundation/functions';
import { sleepOn } from '../clock';
import type { RefusedChange } from '../meta/meta-service';
import type { OfflineContext } from '../offline-platform';
import { getWrittenText } from '../queue/http-queue';
import type { ChangesState, LateChanges, LocalChanges } from '../queue/local-changes';
import { HeldBack, isPersons } from '../queue/sending-plan';
import { isNewEvent } from '../queue/withdraw-event';

/** A web view that closes sooner has shown its toast to nobody, and leaves the telling to the next. */
const NOTICE_SEEN_MS = 5000;
const NEXT_WRITE_MS = 60_000;
const REFUSALS = ['refused', 'asked anew', 'answered', 'given way', 'joined', 'kept', 'gone'] as const;

/** What the person may have to be told of. */
export function toLate({ heldBack, stuck }: LateChanges): LateChanges {
  const late = new HeldBack(heldBack.items.filter(isPersons));
  const uids = late.items.map(({ uid }) => uid);
  return { heldBack: late, stuck: pick(stuck, uids) };
}

interface NoticeActions {
  retry: () => void;
  giveUp: (late: LateChanges) => void;
  /** Nobody tells anything any more. */
  isOver: () => boolean;
}

/** What the person is told of changes that are late, refused or through at last. */
export class SyncNotices {
  /** Whether the last toast says that changes wait. */
  isDelayShown = false;
  /** Each form is a web view of its own, and need not tell at once what the calendar beneath it has told long ago. */
  tellsOldNews = false;
  private toldLate: LateChanges = { heldBack: new HeldBack(), stuck: {} };
  private readonly toldRefusals = new Set<string>();

  constructor(
    private readonly changes: LocalChanges,
    private readonly context: OfflineContext,
    private readonly actions: NoticeActions,
  ) {}

  tellDelay(late: LateChanges): void {
    this.isDelayShown = true;
    this.toldLate = late;
    const { retry, giveUp } = this.actions;
    this.context.showSyncNotice('failed', {
      titles: late.heldBack.titles,
      texts: late.heldBack.items.map(({ params }) => getWrittenText(params)),
      retry,
      giveUp: late.heldBack.isEmpty ? undefined : () => giveUp(late),
      // Those that only build on them have not been sent yet, and new events are taken back.
      mayBeMade: late.heldBack.items.some((item) => item.uid in late.stuck && !isNewEvent(item)),
    });
  }

  /** Of changes that are held back, unless the person knows. */
  tellNewDelay(late: LateChanges): void {
    const { heldBack, stuck } = this.toldLate;
    // What was built on them since the last toast would be given up with them.
    const isMore =
      !heldBack.isNaming(late.heldBack) ||
      late.heldBack.titles.some((title) => !heldBack.titles.includes(title));
    const isNews = Object.entries(late.stuck).some(([uid, { turns }]) =>
      uid in stuck ? isMore : turns === 1 || this.tellsOldNews,
    );
    if (!late.heldBack.isEmpty && isNews) this.tellDelay(late);
  }

  tellEnd(notice: 'success' | 'over'): void {
    this.isDelayShown = false;
    this.context.showSyncNotice(notice);
  }

  hasUntoldRefusal({ refused }: ChangesState): boolean {
    return refused.some(({ uid }) => !this.toldRefusals.has(uid));
  }

  /** Tells of the changes that will never arrive, whichever tab has sent them. Gives whether there are any. */
  tellRefusals({ refused }: ChangesState): boolean {
    const untold = refused.filter(({ uid }) => !this.toldRefusals.has(uid));
    for (const { uid } of untold) this.toldRefusals.add(uid);
    // Not waited for: nobody may be looking at this page for hours.
    if (untold.length > 0) this.tellOnce(untold).catch(noop);
    return untold.length > 0;
  }

  /** One web view is enough. The next one tells it again only if this one closes before anybody can have read it. */
  private async tellOnce(refused: readonly RefusedChange[]): Promise<void> {
    const { clock, showSyncNotice, whenVisible, withLock } = this.context;
    await whenVisible();
    await withLock('calendar-offline-refusals', async () => {
      const state = await this.changes.read().catch(noop);
      const untold = refused.filter(({ uid }) => state?.refused.some((other) => other.uid === uid) ?? true);
      if (untold.length === 0 || this.actions.isOver()) return;
      const moved = untold.filter(({ movedTo }) => movedTo !== undefined);
      // What has stayed in its calendar may have given way to others, too.
      const refusals = untold.filter(({ movedTo, notice }) => movedTo === undefined || notice);
      const [partial, whole] = partition(refusals, ({ leftOut }) => leftOut !== undefined);
      const getTitles = (changes: readonly RefusedChange[]) =>
        uniq(changes.flatMap(({ title }) => title ?? []));
      for (const notice of REFUSALS) {
        const changes = whole.filter((change) => (change.notice ?? 'refused') === notice);
        const events = changes.flatMap((change) => change.events ?? []);
        const texts = changes.flatMap(({ text }) => text ?? []);
        if (changes.length > 0) showSyncNotice(notice, { titles: getTitles(changes), events, texts });
      }
      if (moved.length > 0)
        showSyncNotice('moved', { titles: getTitles(moved), calendar: moved[0]?.movedTo });
      if (partial.length > 0)
        showSyncNotice('partial', { leftOut: partial.flatMap(({ leftOut }) => leftOut ?? []) });
      await sleepOn(clock, NOTICE_SEEN_MS);
      await this.forgetRefusals(untold.map(({ uid }) => uid));
    });
  }

  /** Again and again until it is written down, or the next page would tell the same. */
  private async forgetRefusals(uids: readonly string[]): Promise<void> {
    if (this.actions.isOver()) return;
    try {
      await this.changes.forgetRefusals(uids);
      // A change that could not be taken out of the queue is refused once more.
      for (const uid of uids) this.toldRefusals.delete(uid);
    } catch {
      this.context.clock.after(NEXT_WRITE_MS, () => void this.forgetRefusals(uids));
    }
  }
}
