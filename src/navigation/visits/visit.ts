import { noop } from '@/foundation/functions';

/**
 * A stay on one page: from its opening until the user has gone back from it or another page has taken its place. What
 * was begun there asks the visit before it touches the screen, since by then another page may be on it.
 */
export interface Visit {
  /** Its page is the one on the screen, and is not being left. */
  isShown(): boolean;
  /** From now on nothing reloads or leaves the page unless the user agrees, until the returned function is called. */
  holdUnsaved(): () => void;
}

/** What is on the screen. */
export const screen: { visit?: PageVisit; isBeingLeft: boolean } = { isBeingLeft: false };

export class PageVisit implements Visit {
  private readonly holds = new Set<object>();

  isShown(): boolean {
    return screen.visit === this && !screen.isBeingLeft;
  }

  holdUnsaved(): () => void {
    const hold = {};
    this.holds.add(hold);
    return () => void this.holds.delete(hold);
  }

  hasUnsaved(): boolean {
    return this.holds.size > 0;
  }
}

/** Of what is drawn without a router, as in a test of one screen. */
export const standingVisit: Visit = {
  isShown: () => true,
  holdUnsaved: () => noop,
};
