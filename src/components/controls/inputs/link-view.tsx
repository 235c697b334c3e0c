import { type MouseEvent, useEffect, useRef, useState } from 'react';
import { noop } from '@/foundation/functions';
import { formatMessage } from '@/foundation/messages';
import { VisuallyHidden } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import { getInputTestId } from './get-input-test-id';
import { messages } from './messages';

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
  const pressedAt = useRef({ x: 0, y: 0 });

  const handleClick = ({ clientX, clientY }: MouseEvent) => {
    // A pointer that moved was selecting text. A press has fractions of a pixel, a click has not.
    const { x, y } = pressedAt.current;
    if (Math.abs(clientX - x) <= 1 && Math.abs(clientY - y) <= 1) onEdit?.();
  };

  return (
    <>
      {/* biome-ignore lint/a11y: the button below does the same for the keyboard; this one holds links. */}
      <div
        className={className}
        data-text={placeholder}
        onPointerDown={({ clientX, clientY }) => {
          pressedAt.current = { x: clientX, y: clientY };
        }}
        onClick={handleClick}
        {...getTestIdProps(getInputTestId(testId))}
      >
        {LinkedText ? <LinkedText text={text} testId={testId} /> : text}
      </div>
      {onEdit && (
        <VisuallyHidden Component="button" type="button" onClick={onEdit}>
          {formatMessage(messages.editText)}
        </VisuallyHidden>
      )}
    </>
  );
}
