import { listen } from '../platform/dom';

/** How far a finger has come from where it went down. */
interface FingerTravel {
  x: number;
  y: number;
  /** The event's own: a busy page hears of it late. */
  time: number;
}

export interface FingerFollower {
  onMove?: (travel: FingerTravel) => void;
  /**
   * Comes once for every finger. It is not lifted when the system takes it away, when a second finger joins it, when the
   * screen turns, or when the view has gone meanwhile: then it has asked for nothing, and what it moved goes back.
   */
  onEnd: (travel: FingerTravel, isLifted: boolean) => void;
}

interface TouchPoint {
  identifier: number;
  clientX: number;
  clientY: number;
}

/** A "touchstart", the browser's or React's. */
interface TouchStart {
  target: EventTarget | null;
  currentTarget: EventTarget | null;
  touches: { length: number };
  changedTouches: { [index: number]: TouchPoint };
  timeStamp: number;
}

/** A finger that moves less was meant to tap. */
const START_PX = 10;

/** Follows the one finger on the screen from its "touchstart". */
export function followFinger(start: TouchStart, { onMove, onEnd }: FingerFollower): void {
  const { target, currentTarget: view } = start;
  const first = start.changedTouches[0];
  // In React's eyes a dialog that opens over the view lies inside it.
  if (!first || !target || start.touches.length > 1 || !isInside(target, view)) return;
  const { innerWidth } = window;
  let travel: FingerTravel = { x: 0, y: 0, time: start.timeStamp };

  const hear = (event: Event) => {
    const touches = event instanceof TouchEvent ? Array.from(event.changedTouches) : [];
    const touch = touches.find(({ identifier }) => identifier === first.identifier);
    // A busy browser may still deliver the last move of the finger before.
    if (!touch || event.timeStamp < start.timeStamp) return;
    travel = { x: touch.clientX - first.clientX, y: touch.clientY - first.clientY, time: event.timeStamp };
    if (!isInside(view, document)) end(false);
    else if (event.type === 'touchmove') onMove?.(travel);
    else end(event.type === 'touchend');
  };
  // Also the next finger of all, should the end of this one never have been told.
  const giveUp = () => end(false);
  const turn = () => window.innerWidth !== innerWidth && end(false);

  const end = (isLifted: boolean) => {
    for (const stop of stops) stop();
    onEnd(travel, isLifted);
  };

  // The events keep going to where the touch began, but no longer bubble once a new date or an answer has taken that off
  // the page. Passive, so that the vertical scroll never waits.
  const stops = [
    listen(target, ['touchmove', 'touchend', 'touchcancel'], hear, { passive: true }),
    listen(window, 'touchstart', giveUp, { capture: true, passive: true }),
    listen(window, 'resize', turn),
  ];
}

/** Follows a finger only while it goes sideways: once it has gone further up or down than that, it is scrolling. */
export function followSideways(start: TouchStart, { onMove, onEnd }: FingerFollower): void {
  let reach = 0;
  let state: 'resting' | 'following' | 'scrolling' = 'resting';

  followFinger(start, {
    onMove(travel) {
      const [x, y] = [Math.abs(travel.x), Math.abs(travel.y)];
      if (state === 'scrolling' || (state === 'resting' && Math.max(x, y) < START_PX)) return;
      reach = Math.max(reach, x);
      const wasFollowing = state === 'following';
      state = reach > y ? 'following' : 'scrolling';
      if (state === 'following') onMove?.(travel);
      else if (wasFollowing) onEnd(travel, false);
    },
    onEnd(travel, isLifted) {
      if (state === 'following') onEnd(travel, isLifted);
    },
  });
}

/** Up or down, once the finger has been lifted; for what only has to know of a scroll or of a fold. */
export function followVerticalSwipe(start: TouchStart, onSwipe: (direction: 'up' | 'down') => void): void {
  followFinger(start, {
    onEnd({ x, y }, isLifted) {
      if (isLifted && Math.abs(y) > Math.max(Math.abs(x), START_PX)) onSwipe(y < 0 ? 'up' : 'down');
    },
  });
}

/** For a button that floats over a view: a finger that sets out from it up or down scrolls that view. */
export function scrollWithFinger(start: TouchStart, view: Element): void {
  const { scrollTop } = view;
  let isScrolling: boolean | undefined;
  followFinger(start, {
    onMove({ x, y }) {
      const [across, along] = [Math.abs(x), Math.abs(y)];
      if (Math.max(across, along) >= START_PX) isScrolling ??= along > across;
      if (isScrolling) view.scrollTop = scrollTop - y;
    },
    onEnd() {},
  });
}

function isInside(inner: EventTarget | null, outer: EventTarget | null): boolean {
  return inner instanceof Node && outer instanceof Node && outer.contains(inner);
}
