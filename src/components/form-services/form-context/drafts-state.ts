import type { Confroom } from '@/booking';
import type { EventFormState } from '@/components/form-model';
import { createGlobalState, createGlobalStateSelector } from '@/foundation/state';
import type { EventFormMetrics } from './form-metrics';

export const DRAFTS_NAMESPACE = 'calendar/drafts';

/** An unfinished new event as it is stored: its dates are ISO texts. */
export interface EventDraft extends Omit<EventFormState, 'from' | 'to'> {
  from: string;
  to: string;
  /** By whose clock the last day of its rule is a moment. */
  timezone?: string;
  metrics?: EventFormMetrics | null;
  draftUid?: string;
  /** Another one each time that somebody saves it. */
  revision?: string;
  /** Its event was to be made as the form was last heard of. */
  isSubmitted?: boolean;
  /** The records of its rooms, whose ids alone would say nothing. */
  rooms?: readonly Confroom[];
}

interface DraftsState {
  /** The open create form holds something worth keeping; the next two say what. */
  isCreateEventFormChange: boolean;
  currentCreateFormState: EventFormState | null;
  metrics: EventFormMetrics | null;
  /** By their uids; null until the stored ones have been read. */
  drafts: Readonly<Record<string, EventDraft>> | null;
}

export const draftsState = createGlobalState<DraftsState>(DRAFTS_NAMESPACE, {
  isCreateEventFormChange: false,
  currentCreateFormState: null,
  metrics: null,
  drafts: null,
});

export const selectIsCreateEventFormChange = createGlobalStateSelector(
  draftsState,
  (state) => state.isCreateEventFormChange,
);
/** @public */
export const selectCurrentCreateFormState = createGlobalStateSelector(
  draftsState,
  (state) => state.currentCreateFormState,
);
/** @public */
export const selectDraftMetrics = createGlobalStateSelector(draftsState, (state) => state.metrics);
export const selectDrafts = createGlobalStateSelector(draftsState, (state) => state.drafts);

export function trackDraft(currentCreateFormState: EventFormState, metrics: EventFormMetrics | null): void {
  draftsState.set(() => ({ isCreateEventFormChange: true, metrics, currentCreateFormState }));
}

/** Once the form is saved or gone, the next one must not offer its content as a draft. */
export function clearTrackedDraft(): void {
  draftsState.set(() => ({ isCreateEventFormChange: false, metrics: null, currentCreateFormState: null }));
}
