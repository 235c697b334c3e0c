/*
 * Draws the description row: an icon, the lazily loaded editor and the buttons for notes and
 * boards. The notes wrapper hands the row its buttons and a focus handler, and a symbol counter is
 * wrapped around the whole.
 */
import { FormField, withSymbolCounter } from '@/components/controls';
import { IS_TOUCH } from '@/config/constants';
import { Icon24Description } from '@/kit/icons';
import { lazyComponent, useIsLoaded } from '@/shell/lazy';
import { getTestIdProps } from '@/ui/test-attributes';
import type { LettrixEditorOptions } from '../lettrix/use-lettrix-editor';
import { DescriptionWithNotes, type NoteBlockProps } from '../notes/description-with-notes';

// The editor is larger than the rest of the form, which does not wait for it.
const LettrixEditor = lazyComponent(async () => (await import('../lettrix/lettrix-editor')).LettrixEditor);

interface FormattedDescriptionProps extends LettrixEditorOptions, NoteBlockProps {
  isToolbarEnabled?: boolean;
}

function FormattedDescriptionRow({
  isDescriptionVisible = true,
  isToolbarEnabled = true,
  eventNoteProps,
  isEventBoardEnabled,
  ...editor
}: FormattedDescriptionProps) {
  // Drives the row's loading look, so it must ask about the same lazy component that is drawn
  // below.
  const isLoaded = useIsLoaded(LettrixEditor);
  return (
    <DescriptionWithNotes
      eventNoteProps={eventNoteProps}
      isEventBoardEnabled={isEventBoardEnabled}
      isDescriptionVisible={isDescriptionVisible}
    >
      {({ onFocus, buttons }) => (
        <FormField
          icon={<Icon24Description />}
          isLoading={!isLoaded}
          {...getTestIdProps('formatted-description')}
        >
          {isDescriptionVisible && (
            <LettrixEditor
              {...editor}
              onFocus={() => {
                // The `onFocus` below overrides the one spread from `editor`, so the form's
                // handler has to be called by hand before the notes' own.
                editor.onFocus?.();
                onFocus();
              }}
              enabledToolbar={isToolbarEnabled && !IS_TOUCH}
            />
          )}
          {buttons}
        </FormField>
      )}
    </DescriptionWithNotes>
  );
}

export const FormattedDescription = withSymbolCounter(FormattedDescriptionRow);
