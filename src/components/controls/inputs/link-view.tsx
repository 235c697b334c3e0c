import { useEffect, useState } from 'react';
import { noop } from '@/foundation/functions';
import { getTestIdProps } from '@/ui/test-attributes';
import { EditOnTap } from './edit-on-tap';
import { getInputTestId } from './get-input-test-id';

/** Nothing until the link finder has come; should it never, the text is still there to read. */
function useLinkedText() {
  const [code, setCode] = useState<typeof import('./linked-text')>();
  useEffect(() => {
    import('./linked-text').then(setCode, noop);
  }, []);
  return code?.LinkedText;
}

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
  const LinkedText = useLinkedText();
  return (
    <EditOnTap
      className={className}
      data-text={placeholder}
      onEdit={onEdit}
      {...getTestIdProps(getInputTestId(testId))}
    >
      {LinkedText ? <LinkedText text={text} testId={testId} /> : text}
    </EditOnTap>
  );
}
