import { type Location, NavigationType } from 'react-router';
import { getMember, isNumber } from '@/foundation/guards';
import { PageVisit } from './visit';

interface Entry {
  visit: PageVisit;
  key: string;
  path: string;
  /** Its place in the history; unknown where another than the router has made the entry. */
  index: number | undefined;
}

/** A step back that leads nowhere brings no news of it. */
const MAX_STEP_MS = 1000;

/** The pages to which "back" may lead, and the shown one last. */
let entries: readonly Entry[] = [];
let shownLocation: Location | undefined;
let left: readonly PageVisit[] = [];
let leavingTimer: number | undefined;

const getShown = (): Entry | undefined => entries[entries.length - 1];

function readIndex(): number | undefined {
  const index = getMember(window.history.state, 'idx');
  return isNumber(index) ? index : undefined;
}

/** The entry of that location, if it is known already. */
function findEntry({ key, pathname }: Location, how: NavigationType, index?: number): Entry | undefined {
  const shown = getShown();
  // A page that notes something in its own address remains the same.
  if (how === NavigationType.Replace) return shown?.path === pathname ? shown : undefined;
  if (how === NavigationType.Push) return undefined;
  return entries.find((entry) => entry.key === key && entry.index === index);
}

/** The pages that lie beneath a new one. */
function getEntriesBeneath(how: NavigationType, index = Number.POSITIVE_INFINITY): readonly Entry[] {
  if (how === NavigationType.Push) return entries;
  if (how === NavigationType.Replace) return entries.slice(0, -1);
  return entries.filter((entry) => (entry.index ?? 0) < index);
}

function isVisitShown(visit: PageVisit): boolean {
  return getShown()?.visit === visit && leavingTimer === undefined;
}

function createVisit(): PageVisit {
  const visit: PageVisit = new PageVisit(() => isVisitShown(visit));
  return visit;
}

function endLeaving(): void {
  window.clearTimeout(leavingTimer);
  leavingTimer = undefined;
}

/** The visit of the router's location. Called while drawing, so that the effects of a new page find it up to date. */
export function followVisits(location: Location, how: NavigationType): PageVisit {
  const shown = getShown();
  if (shown && location === shownLocation) return shown.visit;
  shownLocation = location;
  endLeaving();

  const index = readIndex();
  const known = findEntry(location, how, index);
  const beneath = known ? entries.slice(0, entries.indexOf(known)) : getEntriesBeneath(how, index);
  const visit = known?.visit ?? createVisit();
  const gone = entries.filter((entry) => entry !== known && !beneath.includes(entry));
  left = [...left, ...gone.map((entry) => entry.visit)];
  entries = [...beneath, { visit, key: location.key, path: location.pathname, index }];
  return visit;
}

/** Tells those who wait for the end of a visit; once the new page is drawn, since they may change others. */
export function endLeftVisits(): void {
  const ended = left;
  left = [];
  for (const visit of ended) visit.end();
}

/** A step back takes a moment, in which an answer could ask for a second one. */
export function startLeaving(): void {
  endLeaving();
  leavingTimer = window.setTimeout(endLeaving, MAX_STEP_MS);
}

/** The shown page holds something that a reload or another page would destroy. */
export function hasUnsaved(): boolean {
  return Boolean(getShown()?.visit.hasUnsaved());
}
