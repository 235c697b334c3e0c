import { noop } from '@/foundation/functions';
import { createSubject, type Unsubscribe } from '@/foundation/state';

/**
 * A stay on one page: from its opening until the user has gone back from it or another page has taken its place. What
 * was begun there asks the visit before it touches the screen, since by then another page may be on it.
 */
export interface Visit {
  /** Its page is the one on the screen, and is not being left. */
  isShown(): boolean;
  /** Called once, when the page has been left for good; never for a page that opens above it. */
  onEnd(listener: () => void): Unsubscribe;
  /**
   * From now on nothing reloads or leaves the page unless the user agrees, until the returned function is called. What is
   * being saved lets the user go, since it goes on without the page, and only keeps others from reloading that.
   */
  holdUnsaved(isBeingSaved?: boolean): () => void;
}

/** What is on the screen. */
export const screen: { visit?: PageVisit; isBeingLeft: boolean } = { isBeingLeft: false };

export class PageVisit implements Visit {
  private readonly ending = createSubject<void>();
  /** With whether it is being saved. */
  private readonly holds = new Map<object, boolean>();
  private hasEnded = false;

  isShown(): boolean {
    return screen.visit === this && !screen.isBeingLeft;
  }

  onEnd(listener: () => void): Unsubscribe {
    if (!this.hasEnded) return this.ending.subscribe(listener);
    listener();
    return noop;
  }

  holdUnsaved(isBeingSaved = false): () => void {
    const hold = {};
    this.holds.set(hold, isBeingSaved);
    return () => void this.holds.delete(hold);
  }

  hasUnsaved(): boolean {
    return [...this.holds.values()].includes(false);
  }

  hasWork(): boolean {
    return this.holds.size > 0;
  }

  end(): void {
    if (this.hasEnded) return;
    this.hasEnded = true;
    this.ending.dispatch();
  }
}

/** Of what is drawn without a router, as in a test of one screen. */
export const standingVisit: Visit = {
  isShown: () => true,
  onEnd: () => noop,
  holdUnsaved: () => noop,
};
