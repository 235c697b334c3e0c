import { type FormEvent, type RefObject, useEffect } from 'react';
import { UI_ACTION_LOG_TEXTS } from '@/client/models';
import { type EventFormMode, type EventFormState, getFormKind } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import { FORM_TITLE_TEST_ID } from '@/config';
import { useLatestCallback } from '@/foundation/state/react';
import { AppLogger } from '@/telemetry/logger';
import { pressSaveButton } from '../layout/save-button';
import { isTitleRequired } from '../title/validate-title';
import { useEventWarnings } from '../warnings/use-event-warnings';
import { useStopAtInput } from './use-stop-at-input';

interface FormSubmitOptions {
  formRef: RefObject<HTMLFormElement | null>;
  mode: EventFormMode;
  state: EventFormState;
  submitOnEnter?: boolean;
  onSubmit: () => unknown;
}

/** The road from "save" to the page's `onSubmit`: warnings and checks. */
export function useFormSubmit({ formRef, mode, state, submitOnEnter, onSubmit }: FormSubmitOptions) {
  const { openEvent, isValid, submitBlocks, forceSubmit, setForceSubmit, setSubmitBlock, setIsShowErrors } =
    useEventFormState();
  const warnings = useEventWarnings(mode, state);
  const { saving, upload, call, note } = submitBlocks;
  const isBusy = Boolean(saving || upload || call || note);
  const isTitleMissing = isTitleRequired(getFormKind(state.calendar.type)) && !state.title.trim();

  const submit = useLatestCallback(() => {
    openEvent.rest();
    setSubmitBlock('confirmation', false);
    if (isBusy) return;
    if (isTitleMissing || !isValid) {
      setIsShowErrors(true);
      // On a small screen it may lie far above the button.
      if (isTitleMissing) document.getElementById(FORM_TITLE_TEST_ID)?.focus();
      return;
    }
    AppLogger.get().info('[EventFormInner#onFormSubmit] ui event', {
      event_UI: UI_ACTION_LOG_TEXTS.clickSaveButton,
    });
    onSubmit();
  });

  const handleSubmit = useLatestCallback(() => {
    if (isBusy || !warnings.hasWarnings || warnings.isVisible) return submit();
    const release = () => setSubmitBlock('confirmation', false);
    warnings.openPopup({
      onShow: () => setSubmitBlock('confirmation', true),
      onSave: submit,
      onCancel: release,
      onClose: release,
    });
  });

  // An invalid form says so at once. Saved when it becomes valid, it would go in the middle of the correction.
  const isDue = forceSubmit && !isBusy;
  useEffect(() => {
    if (!isDue) return;
    setForceSubmit(false);
    submit();
  }, [isDue, setForceSubmit, submit]);
  useStopAtInput(forceSubmit, () => setForceSubmit(false));

  // Only a save shows them: a busy room must not make an error of a title that nobody has got to yet.
  useEffect(() => {
    if (isValid) setIsShowErrors(false);
  }, [isValid, setIsShowErrors]);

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
