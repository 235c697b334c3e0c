import { noop } from '@/foundation/functions';
import { lazyComponent, useIsLoaded } from '@/shell/lazy';
import { getTestIdProps } from '@/ui/test-attributes';
import { EditOnTap } from './edit-on-tap';
import { getInputTestId } from './get-input-test-id';

const LinkedText = lazyComponent(async () => (await import('./linked-text')).LinkedText);

interface LinkViewProps {
  text: string;
  className: string;
  placeholder?: string;
  testId?: string;
  /** Absent where the text may only be read. */
  onEdit?: () => void;
}

/** Stands in for a text area while its text is read rather than written. */
export function LinkView({ text, className, placeholder, testId, onEdit }: LinkViewProps) {
  // Should the link finder never come, the text is still there to read.
  const isLoaded = useIsLoaded(LinkedText, noop);
  return (
    <EditOnTap
      className={className}
      data-text={placeholder}
      onEdit={onEdit}
      {...getTestIdProps(getInputTestId(testId))}
    >
      {isLoaded ? <LinkedText text={text} testId={testId} /> : text}
    </EditOnTap>
  );
}
