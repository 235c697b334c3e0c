export {
  clearTrackedDraft,
  DRAFTS_NAMESPACE,
  draftsState,
  type EventDraft,
  selectDrafts,
  selectIsCreateEventFormChange,
} from './drafts-state';
export {
  type EventFormStateValue,
  useEditModeEventUid,
  useEventFormState,
} from './event-form-state-context';
export { type EventFormInitialState, EventFormStateProvider } from './event-form-state-provider';
export { flagError } from './flag-error';
export type { EventFormErrors } from './form-flags';
export type { EventFormMetrics } from './form-metrics';
export { useFreeBusyContext, useGridFormContext } from './grid-form-context';
export { useResetAfterGridClick } from './use-reset-after-grid-click';
