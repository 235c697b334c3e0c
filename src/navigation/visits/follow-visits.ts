import { type Location, NavigationType } from 'react-router';
import { getMember, isNumber } from '@/foundation/guards';
import { createSubject } from '@/foundation/state';
import { templates } from '../templates';
import { PageVisit, screen, standingVisit, type Visit } from './visit';

interface Entry {
  visit: PageVisit;
  /** Its place in the history. */
  index: number;
  location: Location;
  /** Nothing but earlier states of the same page lies beneath it. */
  isFirstPage: boolean;
}

/** Whoever goes back further than this finds pages begun anew, and a day of swipes costs no memory. */
const MOST_ENTRIES = 8;
/** A step back that leads nowhere brings no news of it. */
const MAX_STEP_MS = 1000;

/** Another page is on the screen: its visit. */
export const pageChanges = createSubject<Visit>();

/** The last pages to which "back" may lead, and the shown one at the end. */
let entries: readonly Entry[] = [];
let leavingTimer: number | undefined;

const getShown = (): Entry | undefined => entries[entries.length - 1];

function getIndex({ key }: Location, how: NavigationType): number {
  const shown = getShown();
  // The router begins to count anew after an entry without a number.
  if (shown && how === NavigationType.Push) return shown.index + 1;
  const index = getMember(window.history.state, 'idx');
  if (isNumber(index)) return index;
  // Whoever else makes an entry does not number it, nor does a router without a browser.
  const shownIndex = shown?.index ?? 0;
  if (how === NavigationType.Replace) return shownIndex;
  const known = key !== 'default' && entries.find(({ location }) => location.key === key);
  return known ? known.index : shownIndex + 1;
}

/** A page that notes something in its own address remains the same; the root only leads on to a view. */
function isSamePage(first: Location, second: Location): boolean {
  return first.pathname === second.pathname || [first.pathname, second.pathname].includes(templates.root);
}

/** Or a copy of it that `keepPageOnEntry` has made. */
const isSameEntry = (first: Location, second: Location) =>
  first.key === second.key && first.pathname === second.pathname && first.search === second.search;

function endLeaving(): void {
  clearTimeout(leavingTimer);
  screen.isBeingLeft = false;
}

/** The visit of the router's location. Called while drawing, so that the effects of a new page find it up to date. */
export function followVisits(location: Location, how: NavigationType): PageVisit {
  const shown = getShown();
  if (shown && isSameEntry(shown.location, location)) return shown.visit;
  endLeaving();

  const index = getIndex(location, how);
  const last = entries.find((entry) => entry.index === index);
  const isKept =
    last?.location.key === location.key ||
    (last && how === NavigationType.Replace && isSamePage(last.location, location));
  const visit = isKept && last ? last.visit : new PageVisit();
  const beneath = entries.filter((entry) => entry.index < index);
  const under = beneath[beneath.length - 1];
  // Told by the entry itself: the first ones are soon forgotten.
  const isFirstPage =
    index === 0 || Boolean(under?.isFirstPage && under.location.pathname === location.pathname);
  entries = [...beneath, { visit, index, location, isFirstPage }].slice(-MOST_ENTRIES);
  screen.visit = visit;
  return visit;
}

/** A step back takes a moment, in which an answer could ask for a second one. */
export function startLeaving(): void {
  window.clearTimeout(leavingTimer);
  screen.isBeingLeft = true;
  leavingTimer = window.setTimeout(endLeaving, MAX_STEP_MS);
}

/**
 * For an entry that another than the router has made, and for which it would leave the page: the page stays, until the
 * router replaces the entry or steps back from it.
 */
export function keepPageOnEntry(): void {
  const shown = getShown();
  if (!shown) return;
  const { pathname, search, state, key } = shown.location;
  window.history.replaceState({ usr: state, key, idx: shown.index + 1 }, '', `#${pathname}${search}`);
}

/** "Back" would leave the web view. */
export function isFirstPage(): boolean {
  return Boolean(getShown()?.isFirstPage);
}

/** The path to which "back" leads. Unknown after a reload. */
export function getPathBefore(): string | undefined {
  return entries[entries.length - 2]?.location.pathname;
}

export function getShownVisit(): Visit {
  return screen.visit ?? standingVisit;
}

/** The page holds something that a reload or another page would destroy, and the user is not leaving it. */
export function hasUnsaved(): boolean {
  return Boolean(screen.visit?.isShown() && screen.visit.hasUnsaved());
}

/** The server may have some of that all the same. */
export function hasUnanswered(): boolean {
  return Boolean(screen.visit?.hasUnanswered());
}

/** The same for a reload or another page that the user has not asked for: what is being saved may yet be refused. */
export function hasWork(): boolean {
  return Boolean(screen.visit?.isShown() && screen.visit.hasWork());
}
