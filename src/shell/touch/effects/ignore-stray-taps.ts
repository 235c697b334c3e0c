import { SECOND_PRESS_MS } from '@/ui/native';

const SAME_PLACE_PX = 24;
/** What comes even later has hardly been brought by the last tap. */
const SLOWEST_ANSWER_MS = 60_000;
/** For what moves unannounced, such as a list that somebody scrolls. */
const GLANCE_MS = 100;
const GLANCES_END_MS = 5000;
const ENDS_OF_MOVES = ['scrollend', 'transitionend', 'animationend'];
const CHANGES = { subtree: true, childList: true, attributeFilter: ['class', 'hidden', 'aria-expanded'] };
const CONTROLS = 'a, button, [role="button"], [role="option"]';
/** What moves or appears by itself: rows, dialogs and toasts. Days and cards that slide are tapped on the way. */
const MOVING_PARTS = 'li, [role="option"], [aria-modal], [aria-live]';

/** What a control has opened over the page, and what belongs to it. Beside a field for typing, a list only suggests. */
const OPEN_LIST =
  '.kestoCustomSelect [aria-expanded="true"][readonly], .kestoActionSheet--menu, .kestoPopover--menu.kesto-anim-fade-in';
const LIST_PARTS =
  '[role="listbox"], .kestoCustomSelect, .kestoActionSheet, .kestoPopover, [aria-expanded="true"]';

/** The button of an open menu is not what it was before: it closes that. */
interface Target {
  control: Element | null;
  expanded: string | null;
}

interface Tap extends Target {
  x: number;
  y: number;
  event: MouseEvent;
}

/** Where the last tap was, what stands there now, and since when. */
interface Place extends Omit<Tap, 'event'> {
  tapped: Target;
  row: Element | null;
  list: Element | null;
  since: number;
  /** When the page heard of the tap: by its own clock, and by that of the taps. */
  heardAt: number;
  heard: number;
  /** The person has typed, swiped or gone back since the tap, and so has looked at the screen. */
  hasMovedOn: boolean;
}

/**
 * Nobody means what comes under the finger in the middle of a tap. An answer of the server moves a list, and the refusal
 * goes to the next invitation; a question opens, and has its answer. Or somebody taps twice where one tap is meant, and
 * the second presses what the first has brought, such as the next guest's cross. Gives the way to say that the person has
 * done something else since, of which the document hears nothing.
 */
export function ignoreStrayTaps(): () => void {
  let place: Place | undefined;
  let pressed: Tap | undefined;
  let isStray = false;
  let isBesideList = false;
  let glances: ReturnType<typeof setInterval> | undefined;
  let isLookDue = false;

  const look = () => {
    isLookDue = false;
    if (!place) return;
    const passed = performance.now() - place.heardAt;
    if (hasLeft(place)) Object.assign(place, findAt(place), { since: place.heard + passed });
    if (passed > GLANCES_END_MS) stopGlances();
    if (passed > SLOWEST_ANSWER_MS) stopWatching();
  };
  // Not in every frame: each look has the page laid out, and an old phone is busy enough with scrolling.
  const lookSoon = () => {
    if (!place || isLookDue) return;
    isLookDue = true;
    requestAnimationFrame(look);
  };
  const changes = new MutationObserver(lookSoon);
  const stopGlances = () => {
    clearInterval(glances);
    glances = undefined;
  };
  const stopWatching = () => {
    place = undefined;
    stopGlances();
    changes.disconnect();
  };

  /** A slow phone shows late what a tap has done, and then puts a finger that came down before that on the new screen. */
  const watchPlace = ({ event, ...tapped }: Tap) => {
    stopWatching();
    const row = tapped.control?.closest('li') ?? null;
    const since = event.timeStamp;
    const heardAt = performance.now();
    // A busy page also hears late of a tap.
    const heard = Math.max(since, heardAt);
    place = {
      ...tapped,
      tapped,
      row,
      list: row?.parentElement ?? null,
      since,
      heardAt,
      heard,
      hasMovedOn: false,
    };
    changes.observe(document.body, CHANGES);
    glances = setInterval(lookSoon, GLANCE_MS);
  };
  // Whoever types a name or scrolls to it taps it as soon as it shows, often where the last one has been.
  const moveOn = () => {
    if (place) place.hasMovedOn = true;
  };
  const drop = (event: Event) => {
    event.preventDefault();
    event.stopImmediatePropagation();
  };

  const followFinger = (event: MouseEvent) => {
    pressed = readTap(event);
    isBesideList =
      document.querySelector(OPEN_LIST) !== null &&
      event.target instanceof Element &&
      !event.target.closest(LIST_PARTS);
  };
  // Judged before it gives the focus to a field: that may change the screen, too, and the click is still meant.
  const followPress = (event: MouseEvent) => {
    const tap = readTap(event);
    if (glances || isLookDue) look();
    // What has moved without a word since the last glance may have done so long ago.
    else if (place) Object.assign(place, findAt(place));
    isStray = isSecond(place, tap, pressed) || hasTakenPlace(pressed, tap);
    if (isStray) drop(event);
  };
  const followClick = (event: MouseEvent) => {
    // The keyboard and the page itself click without a press.
    if (event.detail === 0) return;
    if (isStray || isBesideList) drop(event);
    else watchPlace(readTap(event));
    // A tap beside an open list closes that, and does nothing else: "save" may look out below it.
    if (isBesideList) document.body.click();
    isStray = false;
  };
  document.addEventListener('pointerdown', followFinger, true);
  document.addEventListener('mousedown', followPress, true);
  document.addEventListener('click', followClick, true);
  document.addEventListener('beforeinput', moveOn, true);
  // The browser keeps the small movements of a tap to itself.
  document.addEventListener('touchmove', moveOn, { capture: true, passive: true });
  for (const end of ENDS_OF_MOVES) document.addEventListener(end, lookSoon, true);
  return moveOn;
}

function isSecond(place: Place | undefined, tap: Tap, finger = tap): boolean {
  if (!place || isSame(place.tapped, tap)) return false;
  const isNear = Math.hypot(tap.x - place.x, tap.y - place.y) < SAME_PLACE_PX;
  // With the row that was tapped away, those below it have moved.
  const hasMoved = place.row?.isConnected === false && place.list?.contains(tap.control) === true;
  if (!isNear && !hasMoved) return false;
  // By the finger: on a slow phone the press comes long after it.
  return finger.event.timeStamp - place.since <= (place.hasMovedOn ? 0 : SECOND_PRESS_MS);
}

/** A finger may also roll over the edge between two rows: then the first is still where it was. */
function hasTakenPlace(pressed: Tap | undefined, { control }: Tap): boolean {
  const part = control?.closest(MOVING_PARTS);
  if (!pressed || !part || part.contains(pressed.control)) return false;
  return hasLeft(pressed);
}

function hasLeft(tap: Omit<Tap, 'event'>): boolean {
  return !isSame(findAt(tap), tap);
}

function isSame(one: Target, other: Target): boolean {
  return one.control === other.control && one.expanded === other.expanded;
}

function readTap(event: MouseEvent): Tap {
  return { x: event.clientX, y: event.clientY, ...readTarget(event.target), event };
}

/** Also where a new dialog takes no taps yet: its answers are there from the start. */
function findAt({ x, y }: Pick<Tap, 'x' | 'y'>): Target {
  const isCover = (element: Element) => element.matches('.kestoModalFrame');
  return readTarget(document.elementsFromPoint(x, y).find((element) => !isCover(element)) ?? null);
}

function readTarget(target: EventTarget | null): Target {
  const control = findControl(target);
  return { control, expanded: control?.getAttribute('aria-expanded') ?? null };
}

/** A label presses its control by a click of its own. */
function findControl(target: EventTarget | null): Element | null {
  if (!(target instanceof Element)) return null;
  return target.closest('label')?.control ?? target.closest(CONTROLS) ?? target;
}
