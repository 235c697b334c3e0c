import { type FormEvent, type RefObject, useEffect } from 'react';
import { flushSync } from 'react-dom';
import { UI_ACTION_LOG_TEXTS } from '@/client/models';
import { type EventFormMode, type EventFormState, getFormKind } from '@/components/form-model';
import { useEventFormState } from '@/components/services';
import { FORCESUBMIT_FLUSHSYNC_ENABLED } from '@/config/constants';
import { useLatestCallback } from '@/foundation/state/react';
import { AppLogger } from '@/telemetry/logger';
import { pressSaveButton } from '../layout/save-button';
import { isTitleRequired } from '../title/validate-title';
import { useEventWarnings } from '../warnings/use-event-warnings';

interface FormSubmitOptions {
  formRef: RefObject<HTMLFormElement | null>;
  mode: EventFormMode;
  localState: EventFormState;
  flush: () => void;
  submitOnEnter?: boolean;
  onSubmit: () => unknown;
}

/** The road from "save" to the page's `onSubmit`: warnings, checks, and one save at a time. */
export function useFormSubmit({
  formRef,
  mode,
  localState,
  flush,
  submitOnEnter,
  onSubmit,
}: FormSubmitOptions) {
  const form = useEventFormState();
  const { isValid, submitBlocks, forceSubmit, setForceSubmit, setSubmitBlock, setIsShowErrors } = form;
  const warnings = useEventWarnings(mode, localState);
  const isBusy = Boolean(submitBlocks.saving || submitBlocks.upload);
  const isTitleMissing = isTitleRequired(getFormKind(localState.calendar.type)) && !localState.title.trim();

  const submit = useLatestCallback(() => {
    flush();
    setSubmitBlock('confirmation', false);
    if (isBusy) return;
    if (isTitleMissing || !isValid) return setIsShowErrors(true);
    AppLogger.get().info('[EventFormInner#onFormSubmit] ui event', {
      event_UI: UI_ACTION_LOG_TEXTS.clickSaveButton,
    });
    setSubmitBlock('saving', true);
    setForceSubmit(true);
  });

  const handleSubmit = useLatestCallback(() => {
    if (isBusy || !warnings.hasWarnings || warnings.isVisible) return submit();
    flush();
    const release = () => setSubmitBlock('confirmation', false);
    warnings.openPopup({
      onShow: () => setSubmitBlock('confirmation', true),
      onSave: submit,
      onCancel: release,
      onClose: release,
    });
  });

  const save = useLatestCallback(() => {
    setForceSubmit(false);
    setSubmitBlock('saving', true);
    onSubmit();
  });

  // The page saves the shared state, so that one must have caught up and been drawn.
  const isSettled = form.currentFormState === localState;
  const isDue = forceSubmit && isValid && !submitBlocks.upload;
  useEffect(() => {
    if (!isDue) return;
    if (!isSettled) flush();
    // React refuses a synchronous flush inside an effect.
    else if (FORCESUBMIT_FLUSHSYNC_ENABLED) queueMicrotask(() => flushSync(save));
    else save();
  }, [isDue, isSettled, flush, save]);

  const onTitleEnter = useLatestCallback(() => {
    if (!submitOnEnter) return;
    if (isTitleMissing) setIsShowErrors(true);
    else pressSaveButton(formRef.current);
  });

  const onFormSubmit = (event: FormEvent) => {
    event.preventDefault();
    pressSaveButton(formRef.current);
  };

  return { handleSubmit, onTitleEnter, onFormSubmit };
}
