/*
 * Keeps the drafts store in step with the form of a new event. Each change of content, metrics,
 * address or network state is judged by isWorthDraft, and the store is then filled or emptied. A
 * form that is never tracked leaves the store alone.
 */
import { useEffect, useRef } from 'react';
import { useLocation } from 'react-router';
import { selectIsOnline } from '@/client/network';
import type { EventFormMode, EventFormState } from '@/components/form-model';
import { isBundleOrSuperapp } from '@/config';
import { DRAFT_EVENT_ENABLED, SUPERAPP_SUBMIT_BTN_SLOW_NETWORK } from '@/config/constants';
import { toUserTimezone } from '@/config/user-time';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { getSearchParams } from '@/navigation';
import { clearTrackedDraft, trackDraft } from './drafts-state';
import type { EventFormMetrics } from './form-metrics';
import { isWorthDraft } from './is-worth-draft';

interface TrackedForm {
  mode: EventFormMode | null;
  initial: EventFormState;
  current: EventFormState;
  metrics: EventFormMetrics | null;
}

/** Tells the drafts store what a new event's form holds, from the moment that is worth keeping. */
export function useDraftTracking({ mode, initial, current, metrics }: TrackedForm): void {
  const { forDraft, createContent } = getSearchParams(useLocation().search);
  const isOnline = useGlobalStateSelector(selectIsOnline);
  const firstCalendarUid = useRef('');
  const isTracked = mode === 'create' && DRAFT_EVENT_ENABLED && isBundleOrSuperapp();

  useEffect(() => {
    if (!isTracked) return;
    // Keeps the first uid that is not empty: after '', 'A' and 'B' it is still 'A', so 'B' counts
    // as another calendar.
    firstCalendarUid.current ||= current.calendar.uid;
    const isWorth = isWorthDraft({
      initial,
      current,
      firstCalendarUid: firstCalendarUid.current,
      forDraft: Boolean(forDraft),
      createContent,
      isWaitingForCalendars: isOnline && !SUPERAPP_SUBMIT_BTN_SLOW_NETWORK,
      now: toUserTimezone(),
    });
    if (isWorth) trackDraft(current, metrics);
    else clearTrackedDraft();
  }, [isTracked, initial, current, metrics, forDraft, createContent, isOnline]);

  // Stands apart so that its cleanup runs only when tracking ends or the form goes. In the effect
  // above, the store would be emptied before each update.
  useEffect(() => (isTracked ? clearTrackedDraft : undefined), [isTracked]);
}
