/*
 * Connects a files row, supplied by the page as a component, to the event form's state. Changes to
 * the list go into the form through onChanged, and the row can hold back the submit button while
 * it is busy.
 */
import { type ComponentType, memo, useCallback } from 'react';
import type { SetEventFormState } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import type { AttachesRowProps } from '../event-form-props';

interface AttachesSlotProps
  extends Pick<AttachesRowProps, 'attaches' | 'eventUri' | 'isEditable' | 'setAttachesWarningShow'> {
  /**
   * Keep its identity stable between renders: React remounts a component whose type changes, and
   * its state would be lost.
   */
  Row: ComponentType<AttachesRowProps>;
  setCurrentFormState: SetEventFormState;
}

/** Wires the page's row of files to the form. */
export const AttachesSlot = memo(function AttachesSlot({
  Row,
  setCurrentFormState,
  ...rest
}: AttachesSlotProps) {
  const { initialFormState, submitBlocks, setSubmitBlock } = useEventFormState();
  // The update is applied to the latest state, so two files that finish in quick succession do not
  // overwrite each other.
  const onChanged = useCallback<AttachesRowProps['onChanged']>(
    (update) => setCurrentFormState((state) => ({ ...state, attaches: update(state.attaches) })),
    [setCurrentFormState],
  );
  // The block has a key of its own, so lifting it leaves others, such as saving, in place.
  const enableSubmitButton = useCallback(() => setSubmitBlock('upload', false), [setSubmitBlock]);
  const disableSubmitButton = useCallback(() => setSubmitBlock('upload', true), [setSubmitBlock]);

  return (
    <Row
      {...rest}
      isSaving={Boolean(submitBlocks.saving)}
      downloadAllArchiveName={initialFormState.title}
      onChanged={onChanged}
      enableSubmitButton={enableSubmitButton}
      disableSubmitButton={disableSubmitButton}
    />
  );
});
