import { type HTMLAttributes, type MouseEvent, useRef } from 'react';
import { formatMessage } from '@/foundation/messages';
import { VisuallyHidden } from '@/kit';
import { messages } from './messages';

interface EditOnTapProps extends HTMLAttributes<HTMLDivElement> {
  /** Absent where the text may only be read. */
  onEdit?: () => void;
}

/** Holds a text while it is read rather than written; its links stay links. */
export function EditOnTap({ onEdit, ...rest }: EditOnTapProps) {
  const pressedAt = useRef({ x: 0, y: 0 });

  const handleClick = ({ target, clientX, clientY }: MouseEvent) => {
    if (target instanceof Element && target.closest('a')) return;
    // A pointer that moved was selecting text. A press has fractions of a pixel, a click has not.
    const { x, y } = pressedAt.current;
    if (Math.abs(clientX - x) <= 1 && Math.abs(clientY - y) <= 1) onEdit?.();
  };

  return (
    <>
      {/* biome-ignore lint/a11y: the button below does the same for the keyboard; this one holds links. */}
      <div
        {...rest}
        onPointerDown={({ clientX, clientY }) => {
          pressedAt.current = { x: clientX, y: clientY };
        }}
        onClick={handleClick}
      />
      {onEdit && (
        <VisuallyHidden Component="button" type="button" onClick={onEdit}>
          {formatMessage(messages.editText)}
        </VisuallyHidden>
      )}
    </>
  );
}
