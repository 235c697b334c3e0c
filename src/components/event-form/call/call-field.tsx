/*
 * Connects the call row to the form's state, while CallContent draws what it is given. Making a
 * link moves the stage to FETCH, asks for the link under a time limit, writes it and the call's
 * details into the form and ends in COMPLETE, or in ERROR if the attempt throws. Typing takes a
 * shorter path: it changes the link and flags or clears its error. Effects keep the stage in step
 * with that error and block saving while a link is awaited.
 */
import { type KeyboardEvent, memo, useEffect, useMemo, useRef, useState } from 'react';
import { FormField } from '@/components/controls';
import {
  type CallInfo,
  EVENT_FORM_TEST_IDS,
  type EventFormMode,
  mergeCallInfoIntoDescription,
  type SetEventFormState,
} from '@/components/form-model';
import { type EventFormStateValue, flagError, useEventFormRadars } from '@/components/form-services';
import { CallLinkState, type CallProvider, EventFormError } from '@/config';
import { SHOW_MAIL_CALLS_SHUTDOWN_NOTIFICATION, TRUECONF_PLUGIN_ENABLED } from '@/config/constants';
import { withTimeout } from '@/foundation/async';
import { isEmptyOrUrl } from '@/foundation/links';
import { Spinner } from '@/kit';
import { Icon24Camera } from '@/kit/icons';
import { lazyComponent } from '@/shell/lazy';
import { ModalId, useModalManager } from '@/ui/modals';
import { getTestIdProps } from '@/ui/test-attributes';
import { useFieldSetter } from '../frame/use-field-setter';
import { CallContent } from './call-content';
import { isFormerServiceLink, isTrueconfLink } from './call-link-kinds';
import { getCallCreateOptions } from './call-providers';
import { useCallLinkCreation } from './use-call-link-creation';

/** The event cannot be saved meanwhile. */
const LONGEST_CREATION_MS = 20_000;

/**
 * The dynamic import lets the bundler split the notice off; it is drawn only when its flag is on
 * and the link matches the former service.
 */
const CallContainerNotification = lazyComponent(
  async () => (await import('./call-container-notification')).CallContainerNotification,
);

interface CallFieldProps {
  mode: EventFormMode;
  call: string;
  callStage: CallLinkState;
  isEditable: boolean;
  validationError: boolean;
  /**
   * When set, Enter keeps its usual effect in the box instead of just leaving it.
   */
  submitOnEnter?: boolean;
  /** Asked when a link is made, so that typing the title leaves this row at rest. */
  getEventTitle: () => string;
  setState: SetEventFormState;
  setErrors: EventFormStateValue['setErrors'];
  setSubmitBlock: EventFormStateValue['setSubmitBlock'];
}

/** The link to the event's video call. */
export const CallField = memo(function CallField({
  mode,
  call,
  callStage,
  isEditable,
  validationError,
  submitOnEnter,
  getEventTitle,
  setState,
  setErrors,
  setSubmitBlock,
}: CallFieldProps) {
  const { radars } = useEventFormRadars(mode);
  const modals = useModalManager();
  // The function is handed over uncalled: React runs it on mount without arguments, so its
  // configured defaults apply and the same array is kept between renders.
  const [options] = useState(getCallCreateOptions);
  // The method is undefined while the remembered one is being read and null when there is none.
  // The first case drives the loading look; CallContent gets null in both.
  const { selectedMethod, createCallLink } = useCallLinkCreation();
  const setCallStage = useFieldSetter(setState, 'callStage');
  // Tells a creation running in this mounted field from a FETCH stage that was merely found in the
  // form's state. It is a ref because changing it should cause no render.
  const isCreating = useRef(false);

  useEffect(() => {
    // A draft may have been put aside while its link was being made.
    const isAbandoned = callStage === CallLinkState.FETCH && !isCreating.current;
    // Once the error is gone the stage goes back to DEFAULT, and so does a FETCH that no creation
    // in this field stands behind. A COMPLETE stage without an error is left alone.
    if (validationError) setCallStage(CallLinkState.VALIDATION_ERROR);
    else if (callStage === CallLinkState.VALIDATION_ERROR || isAbandoned) setCallStage(CallLinkState.DEFAULT);
  }, [validationError, callStage, setCallStage]);

  // A save meanwhile would make the event without its link.
  const isLinkAwaited = callStage === CallLinkState.FETCH;
  useEffect(() => {
    setSubmitBlock('call', isLinkAwaited);
    // Runs on unmounting too; without it, a field that goes away during a creation would leave its
    // block set.
    return () => setSubmitBlock('call', false);
  }, [isLinkAwaited, setSubmitBlock]);

  // The check for an empty link comes before the one for the host, because parsing an empty text
  // as a URL throws and isTrueconfLink would log that as an error. COMPLETE with an empty link
  // does occur, after a creation that returned none.
  const canEditViaTrueconfPlugin = useMemo(
    () =>
      TRUECONF_PLUGIN_ENABLED &&
      isEditable &&
      callStage === CallLinkState.COMPLETE &&
      call !== '' &&
      isTrueconfLink(call),
    [isEditable, callStage, call],
  );

  // The one way by which this field writes the link. Without arguments it empties it, as remove
  // does. The link and the description change in a single update built on the latest state, so
  // neither overwrites other fields edited meanwhile.
  function changeLink(link = '', info?: CallInfo): void {
    const next = link.trim();
    setState((state) => ({
      ...state,
      call: next,
      description: mergeCallInfoIntoDescription(state.description, info),
    }));
    // Judges the trimmed text. An empty one is no error, so removing a rejected link also clears
    // its flag.
    setErrors(flagError(EventFormError.CALL_URL, !isEmptyOrUrl(next)));
  }

  async function create(provider: CallProvider): Promise<void> {
    radars.callCreateClick(provider);
    // Must come before the stage turns to FETCH: the effect that runs after that change would
    // otherwise take the creation for an abandoned one and put the stage back to DEFAULT.
    isCreating.current = true;
    setCallStage(CallLinkState.FETCH);
    try {
      const { link, info } = await withTimeout(
        createCallLink(provider, getEventTitle()),
        LONGEST_CREATION_MS,
      );
      radars.callCreateSuccess(provider);
      changeLink(link, info);
      // Also reached when the answer holds no link, as when the plug-in or an authorisation page
      // was opened instead; the call is then empty.
      setCallStage(CallLinkState.COMPLETE);
    } catch {
      // When the request fails, changeLink has not run, so the link and the description stay as
      // they were.
      setCallStage(CallLinkState.ERROR);
    }
    isCreating.current = false;
  }

  function remove(): void {
    changeLink();
    setCallStage(CallLinkState.DEFAULT);
    radars.callDeleteClick();
  }

  // In a form, Enter in a text box would set off the browser's implicit submission. Here it is
  // stopped unless submitOnEnter is set, and the blur lets CallContent go on to the preview or the
  // error under the row.
  function leaveOnEnter(event: KeyboardEvent<HTMLInputElement>): void {
    if (event.key !== 'Enter' || submitOnEnter) return;
    event.preventDefault();
    event.currentTarget.blur();
  }

  return (
    <>
      {SHOW_MAIL_CALLS_SHUTDOWN_NOTIFICATION && isFormerServiceLink(call) && <CallContainerNotification />}
      <FormField
        icon={isLinkAwaited ? <Spinner size="small" /> : <Icon24Camera />}
        isLoading={selectedMethod === undefined}
        data-test-stage={callStage}
        {...getTestIdProps(EVENT_FORM_TEST_IDS.CALL)}
      >
        <CallContent
          url={call}
          stage={callStage}
          callCreateOptions={options}
          selectedMethod={selectedMethod ?? null}
          isEditable={isEditable}
          canEditViaTrueconfPlugin={canEditViaTrueconfPlugin}
          onCreateClick={(provider) => void create(provider)}
          onDeleteClick={remove}
          onEditViaTrueconfPluginClick={() => modals?.showModal(ModalId.TRUECONF_PLUGIN)}
          onUrlChange={(text) => changeLink(text)}
          onUrlPaste={({ clipboardData }) => clipboardData.getData('Text') && radars.callPasteAnotherUrl()}
          onKeyPress={leaveOnEnter}
          onLinkClick={radars.callLinkClick}
          onCopyClick={radars.callCopyClick}
          onMenuOpen={radars.callMenuOpen}
        />
      </FormField>
    </>
  );
});
