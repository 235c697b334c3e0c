/*
 * Draws a text area or, while it has no focus and `needShowLinks` is set, the same text with its
 * addresses as links. A tap in the link view calls `startEditing`, which brings the area in and
 * asks for the focus; blur lets the links return. Only the first part of a very long text is
 * drawn, so the texts handed to the callbacks pass `restore` first. `useSteadyCaret` must be told
 * where the caret stands to keep it in place when the owner changes the value.
 */
import {
  type FocusEvent,
  type KeyboardEvent,
  type TextareaHTMLAttributes,
  useEffect,
  useRef,
  useState,
} from 'react';
import { classNames } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import { customScroll } from '../scrollbar/custom-scroll';
import { getInputTestId } from './get-input-test-id';
import styles from './inputs.module.css';
import { LinkView } from './link-view';
import { useShownPart } from './shown-part';
import { useSteadyCaret } from './use-steady-caret';

export interface MultilineInputProps
  extends Omit<TextareaHTMLAttributes<HTMLTextAreaElement>, 'onChange' | 'value'> {
  value?: string;
  type?: 'normal' | 'large';
  withPaddingBottom?: boolean;
  blurOnEnter?: boolean;
  isEditable?: boolean;
  isScrollable?: boolean;
  /** While nobody types, the addresses in the text are links. */
  needShowLinks?: boolean;
  formatOnBlur?: (text: string) => string;
  onChange?: (text: string) => void;
  onBackspace?: (text: string) => void;
  onEnter?: (text: string) => void;
  onTextBlur?: (text: string) => void;
  testId?: string;
  inputClassName?: string;
}

/** A text area that grows with its text. */
export function MultilineInput({
  value = '',
  type = 'normal',
  withPaddingBottom,
  blurOnEnter,
  isEditable = true,
  isScrollable = false,
  needShowLinks,
  autoFocus,
  formatOnBlur,
  onChange,
  onBackspace,
  onEnter,
  onTextBlur,
  onKeyDown,
  onFocus,
  onBlur,
  testId,
  className,
  inputClassName,
  ...rest
}: MultilineInputProps) {
  const { shown, restore } = useShownPart(value);
  const area = useRef<HTMLTextAreaElement>(null);
  const rememberCaret = useSteadyCaret(area, shown);
  const isEdited = useRef(false);
  const [isFocused, setIsFocused] = useState(false);
  // A count rather than a flag, so that each request changes the value and runs the effect again.
  const [focusRequests, setFocusRequests] = useState(autoFocus && isEditable ? 1 : 0);

  useEffect(() => {
    if (focusRequests === 0) return undefined;
    const timer = setTimeout(() => {
      area.current?.focus();
      area.current?.setSelectionRange(area.current.value.length, area.current.value.length);
    });
    // A newer request, or the field going away, cancels a focus that hasn't happened yet.
    return () => clearTimeout(timer);
  }, [focusRequests]);

  const handleKeyDown = (event: KeyboardEvent<HTMLTextAreaElement>) => {
    const field = event.currentTarget;
    // While a word is being composed, Enter belongs to the keyboard.
    if (event.key === 'Enter' && !event.nativeEvent.isComposing) {
      // `blur()` runs `handleBlur` before it returns, so the blur callbacks come before `onEnter`.
      if (blurOnEnter) field.blur();
      onEnter?.(restore(field.value));
    }
    // The key event comes before the browser deletes, so the callback gets the text as it was: an
    // empty one means that there was nothing left to delete.
    if (event.key === 'Backspace') onBackspace?.(restore(field.value));
    onKeyDown?.(event);
  };

  const handleBlur = (event: FocusEvent<HTMLTextAreaElement>) => {
    const text = restore(event.target.value);
    // Merely looking at a field must not change the event.
    if (formatOnBlur && isEditable && isEdited.current) onChange?.(formatOnBlur(text));
    // Gets the text as typed, not the one from `formatOnBlur`.
    onTextBlur?.(text);
    onBlur?.(event);
    setIsFocused(false);
  };

  const startEditing = () => {
    setIsFocused(true);
    setFocusRequests((count) => count + 1);
  };

  const boxClass = classNames(
    styles.box,
    styles[type],
    withPaddingBottom && styles.padded,
    isScrollable && styles.scrollable,
    !isEditable && styles.fixed,
    className,
  );
  const textClass = classNames(styles.text, isScrollable && customScroll, inputClassName);

  if (needShowLinks && !isFocused && shown.includes('https://')) {
    return (
      <div className={boxClass}>
        <LinkView
          text={shown}
          className={textClass}
          placeholder={rest.placeholder}
          testId={testId}
          onEdit={isEditable ? startEditing : undefined}
        />
      </div>
    );
  }

  return (
    <div className={classNames(boxClass, styles.growing)} data-replicated-value={shown || rest.placeholder}>
      <textarea
        rows={1}
        aria-label={rest.placeholder}
        {...getTestIdProps(getInputTestId(testId))}
        {...rest}
        ref={area}
        className={textClass}
        value={shown}
        readOnly={!isEditable}
        onSelect={(event) => rememberCaret(event.currentTarget)}
        onChange={(event) => {
          // Comes before `onChange`, so that a value the owner takes as typed equals the noted one
          // and the caret stays put.
          rememberCaret(event.target);
          isEdited.current = true;
          setIsFocused(true);
          onChange?.(restore(event.target.value));
        }}
        onFocus={(event) => {
          setIsFocused(true);
          onFocus?.(event);
        }}
        onKeyDown={handleKeyDown}
        onBlur={handleBlur}
      />
    </div>
  );
}
