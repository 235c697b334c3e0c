import { createContext, type PropsWithChildren, useContext, useLayoutEffect } from 'react';
import { useLocation, useNavigationType } from 'react-router';
import { noop } from '@/foundation/functions';
import { endLeftVisits, followVisits } from './follow-visits';
import type { Visit } from './visit';

/** For what is drawn without a router: it stays. */
const VisitContext = createContext<Visit>({
  isShown: () => true,
  onEnd: () => noop,
  holdUnsaved: () => noop,
});

export function VisitProvider({ children }: PropsWithChildren) {
  const visit = followVisits(useLocation(), useNavigationType());
  useLayoutEffect(endLeftVisits);
  return <VisitContext value={visit}>{children}</VisitContext>;
}

/** The visit of the page around the component; of the shown one for what lies over or beside the pages. */
export function useVisit(): Visit {
  return useContext(VisitContext);
}
