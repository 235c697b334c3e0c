import { noop } from '@/foundation/functions';

/**
 * A stay on one page: from its opening until the user has gone back from it or another page has taken its place. What
 * was begun there asks the visit before it touches the screen, since by then another page may be on it.
 */
export interface Visit {
  /** Its page is the one on the screen, and is not being left. */
  isShown(): boolean;
  /**
   * From now on nothing reloads or leaves the page unless the user agrees, until the returned function is called. What is
   * being saved lets the user go, since it goes on without the page, and only keeps others from reloading that. After a
   * save without an answer, the server may have what would be lost.
   */
  holdUnsaved(isBeingSaved?: boolean, isUnanswered?: () => boolean): () => void;
}

/** What is on the screen. */
export const screen: { visit?: PageVisit; isBeingLeft: boolean } = { isBeingLeft: false };

export class PageVisit implements Visit {
  private readonly holds = new Set<{ isBeingSaved: boolean; isUnanswered: () => boolean }>();

  isShown(): boolean {
    return screen.visit === this && !screen.isBeingLeft;
  }

  holdUnsaved(isBeingSaved = false, isUnanswered = () => false): () => void {
    const hold = { isBeingSaved, isUnanswered };
    this.holds.add(hold);
    return () => void this.holds.delete(hold);
  }

  hasUnsaved(): boolean {
    return [...this.holds].some(({ isBeingSaved }) => !isBeingSaved);
  }

  hasUnanswered(): boolean {
    return [...this.holds].some(({ isUnanswered }) => isUnanswered());
  }

  hasWork(): boolean {
    return this.holds.size > 0;
  }
}

/** Of what is drawn without a router, as in a test of one screen. */
export const standingVisit: Visit = {
  isShown: () => true,
  holdUnsaved: () => noop,
};
