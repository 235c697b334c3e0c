import { useEffect, useState } from 'react';
import { resolveValue, type ValueOrGetter } from '@/foundation/functions';
import { hasKey, isNumber } from '@/foundation/guards';
import { useLatestCallback } from '@/foundation/state/react';
import { getPathBefore, locationService } from '@/navigation';
import { BRIDGE_IN_EVENTS, MailCoreBridge } from '@/storage/bridge';
import { setSidebarOpen, sidebarOpenAtom } from '@/ui/state';
import { createSharedListener } from './shared-listener';

/** Slow fingers press twice within that time where one press is meant. Whoever comes later has seen what stands there. */
export const SECOND_PRESS_MS = 800;

/** What lies above the page, in the order of opening: each entry closes one thing. */
const overlays = new Set<() => void>();
/** Each does what "back" means on its page, and tells whether the native side may leave the screen. */
const pageHandlers = new Set<() => boolean>();

/** When a page was last asked: it may have opened a question, which a second press would close unread. */
let pageAskedAt = Number.NEGATIVE_INFINITY;

const getLast = <T>(entries: Set<T>) => [...entries].pop();
const closeSidebar = () => setSidebarOpen(false);

function trackSidebar(isOpen: boolean): void {
  if (isOpen) overlays.add(closeSidebar);
  else overlays.delete(closeSidebar);
}

function isMainView(path: string): boolean {
  const { isTouchAgendaView, isTouchDayView, isTouchWeekView } = locationService;
  return [isTouchAgendaView, isTouchDayView, isTouchWeekView].some((matches) => matches(path));
}

/** Opened from another view, it leads back there. */
function isSideView(path: string): boolean {
  return Boolean(locationService.isTouchYearView(path) ?? locationService.isTouchMlEventsPage(path));
}

/** For pages that say nothing of their own, or are still to load: the page before, or out of the web view. */
function stepBack(): boolean {
  const { history, pathname } = locationService;
  const before = getPathBefore() ?? '';
  const isAboveView = isMainView(before) || isSideView(before);
  // Beneath a view may lie the page that has closed for it, and would do so again.
  if (isMainView(pathname) || (isSideView(pathname) && !isAboveView)) return true;
  const { state } = history;
  const hasPageBefore = hasKey(state, 'idx') && isNumber(state.idx) && state.idx > 0;
  if (hasPageBefore) history.back();
  return !hasPageBefore;
}

/** The native side waits for one answer to each press, and acts on every answer that it gets. */
function answerBackPress(): void {
  let mayLeave = false;
  try {
    const closeTopmost = getLast(overlays);
    if (!closeTopmost) {
      pageAskedAt = Date.now();
      mayLeave = (getLast(pageHandlers) ?? stepBack)();
    } else if (Date.now() > pageAskedAt + SECOND_PRESS_MS) closeTopmost();
  } finally {
    MailCoreBridge.get().onBackPressed(mayLeave);
  }
}

const holdListener = createSharedListener(() => {
  trackSidebar(sidebarOpenAtom.get());
  const stopTracking = sidebarOpenAtom.subscribe(trackSidebar);
  const stopListening = MailCoreBridge.get().subscribe(BRIDGE_IN_EVENTS.BackPressed, answerBackPress);
  return () => {
    stopTracking();
    stopListening();
  };
});

/** Has the native "back" answered while the component is mounted, even if nothing else asks for it. */
export function useBackButton(): void {
  useEffect(holdListener, []);
}

function useEntry<T>(entries: Set<T>, entry: T, isActive: boolean): void {
  useBackButton();
  useEffect(() => {
    if (!isActive) return;
    entries.add(entry);
    return () => void entries.delete(entry);
  }, [entries, entry, isActive]);
}

/** For a dialog, sheet or panel: "back" closes the one that opened last, and does nothing else. */
export function useBackToClose(isOpen: boolean, close: () => void): void {
  useEntry(overlays, useLatestCallback(close), isOpen);
}

/** For the list of a select, which closes with its field's focus. Gives the way to say whether it is open. */
export function useBackToCloseList(): (isOpen: boolean) => void {
  const [isOpen, setIsOpen] = useState(false);
  useBackToClose(isOpen, () => {
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
  });
  return setIsOpen;
}

/** For a page: what "back" does once nothing lies above it, and whether the native side may then leave the screen. */
export function useBackPress(mayLeave: ValueOrGetter<boolean>, callback?: () => void): void {
  const handle = useLatestCallback(() => {
    // Asked first: once the callback has left the page, its place in the history says nothing.
    const answer = resolveValue(mayLeave);
    callback?.();
    return answer;
  });
  useEntry(pageHandlers, handle, true);
}
