/*
 * Decides what closing an event form leads to, by comparing its state at the start with the
 * present one: close, ask or save.
 */
import {
  type EventFormMode,
  type EventFormState,
  getChangedFormFields,
  isAttendeesChanged,
  isEventBodyChanged,
} from '@/components/form-model';

export const CloseDecision = { Close: 0, OpenPopup: 1, Save: 2 } as const;
export type CloseDecision = (typeof CloseDecision)[keyof typeof CloseDecision];

interface ClosingForm {
  mode: EventFormMode | null;
  isValid: boolean;
  initialFormState: EventFormState;
  currentFormState: EventFormState;
}

/** The form asks only when a save would reach other people. */
export function getCloseDecision({
  mode,
  isValid,
  initialFormState,
  currentFormState,
}: ClosingForm): CloseDecision {
  const changed = getChangedFormFields(initialFormState, currentFormState);
  // An invalid form closes even when it has changes.
  if (!isValid || changed.length === 0) return CloseDecision.Close;
  if (isAttendeesChanged(changed)) return CloseDecision.OpenPopup;
  if (!isEventBodyChanged(changed)) return mode === 'create' ? CloseDecision.Close : CloseDecision.Save;
  // The attendees are known to be unchanged here, so the initial list serves. With three of them a
  // new title asks; with one it is saved.
  return initialFormState.attendees.length > 1 ? CloseDecision.OpenPopup : CloseDecision.Save;
}
