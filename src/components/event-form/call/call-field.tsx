import { type KeyboardEvent, type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { FormField } from '@/components/controls';
import { type CallInfo, EVENT_FORM_TEST_IDS } from '@/components/form-model';
import { CallLinkState, type CallProvider } from '@/config';
import { SHOW_MAIL_CALLS_SHUTDOWN_NOTIFICATION, TRUECONF_PLUGIN_ENABLED } from '@/config/constants';
import { withTimeout } from '@/foundation/async';
import { Spinner } from '@/kit';
import { Icon24Camera } from '@/kit/icons';
import { lazyComponent } from '@/shell/lazy';
import { ModalId, useModalManager } from '@/ui/modals';
import { getTestIdProps } from '@/ui/test-attributes';
import { CallContent } from './call-content';
import { isFormerServiceLink, isTrueconfLink } from './call-link-kinds';
import { getCallCreateOptions } from './call-providers';
import { useCallLinkCreation } from './use-call-link-creation';

/** The event cannot be saved meanwhile. */
const LONGEST_CREATION_MS = 20_000;

const CallContainerNotification = lazyComponent(
  async () => (await import('./call-container-notification')).CallContainerNotification,
);

export interface CallFieldProps {
  id: string;
  name: string;
  call: string;
  callStage: CallLinkState;
  isEditable: boolean;
  validationError: boolean;
  /** Asked when a link is made, so that typing the title leaves this row at rest. */
  getEventTitle: () => string;
  setCallStage: (stage: CallLinkState) => void;
  onChange: (link?: string, info?: CallInfo) => void;
  onKeyPress: (event: KeyboardEvent<HTMLInputElement>) => void;
  onCreateClick: (provider: CallProvider) => void;
  onCreateSuccess: (provider: CallProvider) => void;
  onCopyClick: () => void;
  onDeleteClick: () => void;
  onLinkClick: () => void;
  onLinkPaste: () => void;
  onMenuOpen: () => void;
}

interface CallFormFieldProps {
  stage: CallLinkState;
  isLoading: boolean;
  children: ReactNode;
}

function CallFormField({ stage, isLoading, children }: CallFormFieldProps) {
  return (
    <FormField
      icon={stage === CallLinkState.FETCH ? <Spinner size="small" /> : <Icon24Camera />}
      isLoading={isLoading}
      data-test-stage={stage}
      {...getTestIdProps(EVENT_FORM_TEST_IDS.CALL)}
    >
      {children}
    </FormField>
  );
}

export function CallField({
  call,
  callStage,
  isEditable,
  validationError,
  setCallStage,
  onChange,
  ...props
}: CallFieldProps) {
  const modals = useModalManager();
  const [options] = useState(getCallCreateOptions);
  const { selectedMethod, createCallLink } = useCallLinkCreation();
  const isCreating = useRef(false);

  useEffect(() => {
    // A draft may have been put aside while its link was being made.
    const isAbandoned = callStage === CallLinkState.FETCH && !isCreating.current;
    if (validationError) setCallStage(CallLinkState.VALIDATION_ERROR);
    else if (callStage === CallLinkState.VALIDATION_ERROR || isAbandoned) setCallStage(CallLinkState.DEFAULT);
  }, [validationError, callStage, setCallStage]);

  const canEditViaTrueconfPlugin = useMemo(
    () =>
      TRUECONF_PLUGIN_ENABLED &&
      isEditable &&
      callStage === CallLinkState.COMPLETE &&
      call !== '' &&
      isTrueconfLink(call),
    [isEditable, callStage, call],
  );

  async function create(provider: CallProvider): Promise<void> {
    props.onCreateClick(provider);
    isCreating.current = true;
    setCallStage(CallLinkState.FETCH);
    try {
      const { link, info } = await withTimeout(
        createCallLink(provider, props.getEventTitle()),
        LONGEST_CREATION_MS,
      );
      props.onCreateSuccess(provider);
      onChange(link, info);
      setCallStage(CallLinkState.COMPLETE);
    } catch {
      setCallStage(CallLinkState.ERROR);
    }
    isCreating.current = false;
  }

  function remove(): void {
    onChange();
    setCallStage(CallLinkState.DEFAULT);
    props.onDeleteClick();
  }

  return (
    <>
      {SHOW_MAIL_CALLS_SHUTDOWN_NOTIFICATION && isFormerServiceLink(call) && <CallContainerNotification />}
      <CallFormField stage={callStage} isLoading={selectedMethod === undefined}>
        <CallContent
          id={props.id}
          name={props.name}
          url={call}
          stage={callStage}
          callCreateOptions={options}
          selectedMethod={selectedMethod ?? null}
          isEditable={isEditable}
          canEditViaTrueconfPlugin={canEditViaTrueconfPlugin}
          onCreateClick={(provider) => void create(provider)}
          onDeleteClick={remove}
          onEditViaTrueconfPluginClick={() => modals?.showModal(ModalId.TRUECONF_PLUGIN)}
          onUrlChange={(text) => onChange(text)}
          onUrlPaste={({ clipboardData }) => clipboardData.getData('Text') && props.onLinkPaste()}
          onKeyPress={props.onKeyPress}
          onLinkClick={props.onLinkClick}
          onCopyClick={props.onCopyClick}
          onMenuOpen={props.onMenuOpen}
        />
      </CallFormField>
    </>
  );
}
