/*
 * Connects the call link field to the event form. A changed link is trimmed, stored together with
 * the call's details in the description, and checked as a URL. While a link is being fetched, the
 * form's submission is blocked under the key "call". The usage callbacks come from the radars of
 * the given mode.
 */
import { type KeyboardEvent, memo, useEffect } from 'react';
import {
  type CallInfo,
  type EventFormMode,
  mergeCallInfoIntoDescription,
  type SetEventFormState,
} from '@/components/form-model';
import { type EventFormStateValue, flagError, useEventFormRadars } from '@/components/services';
import { CallLinkState, EventFormError } from '@/config';
import { isEmptyOrUrl } from '@/foundation/links';
import { CallField, type CallFieldProps } from '../call/call-field';
import { useFieldSetter } from '../frame/use-field-setter';

interface CallRowProps
  extends Pick<CallFieldProps, 'call' | 'callStage' | 'isEditable' | 'validationError' | 'getEventTitle'> {
  mode: EventFormMode;
  /**
   * When set, Enter keeps its normal effect in the field instead of just leaving it.
   */
  submitOnEnter?: boolean;
  setState: SetEventFormState;
  setErrors: EventFormStateValue['setErrors'];
  setSubmitBlock: EventFormStateValue['setSubmitBlock'];
}

/** Wires the call link to the form. */
export const CallRow = memo(function CallRow({
  mode,
  submitOnEnter,
  setState,
  setErrors,
  setSubmitBlock,
  ...field
}: CallRowProps) {
  const { radars } = useEventFormRadars(mode);
  const setCallStage = useFieldSetter(setState, 'callStage');

  // A save meanwhile would make the event without its link.
  const isLinkAwaited = field.callStage === CallLinkState.FETCH;
  useEffect(() => {
    setSubmitBlock('call', isLinkAwaited);
    // Lifts the block when the row goes away in the middle of a fetch; otherwise nothing here
    // would be left to release it.
    return () => setSubmitBlock('call', false);
  }, [isLinkAwaited, setSubmitBlock]);

  // Called without a link, it stores an empty string.
  function changeLink(link = '', info?: CallInfo): void {
    const call = link.trim();
    // Link and description change in one update built on the latest state, so neither is saved
    // without the other.
    setState((state) => ({
      ...state,
      call,
      description: mergeCallInfoIntoDescription(state.description, info),
    }));
    setErrors(flagError(EventFormError.CALL_URL, !isEmptyOrUrl(call)));
  }

  function leaveOnEnter(event: KeyboardEvent<HTMLInputElement>): void {
    // In a form's text field Enter would submit, so the default is prevented and the field loses
    // focus instead.
    if (event.key !== 'Enter' || submitOnEnter) return;
    event.preventDefault();
    event.currentTarget.blur();
  }

  return (
    <CallField
      {...field}
      id="event-call-url"
      name="event-call-url"
      setCallStage={setCallStage}
      onChange={changeLink}
      onKeyPress={leaveOnEnter}
      onCreateClick={radars.callCreateClick}
      onCreateSuccess={radars.callCreateSuccess}
      onCopyClick={radars.callCopyClick}
      onLinkClick={radars.callLinkClick}
      onDeleteClick={radars.callDeleteClick}
      onLinkPaste={radars.callPasteAnotherUrl}
      onMenuOpen={radars.callMenuOpen}
    />
  );
});
