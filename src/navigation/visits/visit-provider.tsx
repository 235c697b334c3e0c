import { createContext, type PropsWithChildren, useContext, useEffect, useLayoutEffect } from 'react';
import { useLocation, useNavigationType } from 'react-router';
import { listen } from '@/foundation/functions';
import { isNativeFragment } from '../start-location';
import { followVisits, pageChanges } from './follow-visits';
import { standingVisit, type Visit } from './visit';

/** Provided again for what a page has opened outside itself, such as a dialog. */
export const VisitContext = createContext<Visit>(standingVisit);

let takesStepBack = () => false;

/** Hands in what takes back a step of the browser's own "back", and tells whether it did. */
export function guardSteps(guard: () => boolean): void {
  takesStepBack = guard;
}

/** The router would leave the page for a path that no page has, or before the user has agreed to a step back. */
function keepFromRouter(event: Event): void {
  if (isNativeFragment() || takesStepBack()) event.stopImmediatePropagation();
}

export function VisitProvider({ children }: PropsWithChildren) {
  const visit = followVisits(useLocation(), useNavigationType());
  useEffect(() => pageChanges.dispatch(visit), [visit]);
  // Before the router listens, as this stands inside it.
  useLayoutEffect(() => listen(window, 'popstate', keepFromRouter), []);
  return <VisitContext value={visit}>{children}</VisitContext>;
}

/** The visit of the page around the component; of the shown one for what lies over or beside the pages. */
export function useVisit(): Visit {
  return useContext(VisitContext);
}

/** The user is asked before the page is reloaded or left for them, as long as it holds something unsaved. */
export function useHoldUnsaved(isUnsaved: boolean, isBeingSaved = false, isUnanswered?: () => boolean): void {
  const visit = useVisit();
  useEffect(
    () => (isUnsaved ? visit.holdUnsaved(isBeingSaved, isUnanswered) : undefined),
    [visit, isUnsaved, isBeingSaved, isUnanswered],
  );
}
