/*
 * Lays out the large title input with an optional icon column before it, and wraps it in a
 * SymbolCounter that runs the check on the value. The title is kept to one line in two ways: Enter
 * inserts no break, and breaks that arrive otherwise, as by pasting, are joined before onChange
 * hears of the text.
 */
import type { KeyboardEvent, ReactNode } from 'react';
import {
  MultilineInput,
  type MultilineInputProps,
  SymbolCounter,
  type SymbolCounterProps,
} from '@/components/controls';
import { formatMessage } from '@/foundation/messages';
import { joinLines } from '@/foundation/text';
import { classNames } from '@/kit';
import { Icon24Door } from '@/kit/icons';
import { messages } from '../messages';
import styles from './title.module.css';

interface ValidatedInputProps
  extends MultilineInputProps,
    Partial<Pick<SymbolCounterProps, 'validate' | 'onValidStateChange' | 'validationMessageClassName'>> {
  /**
   * Used here for the default icon alone and not passed on to the input.
   */
  isConfroom?: boolean;
  /** Stands in the icon column. */
  before?: ReactNode;
}

/**
 * Kept outside the component so that the default is the same function on every render.
 */
const acceptAll = () => ({ isValid: true });

/**
 * Cancels just the browser's default action; the event itself still travels on.
 */
function keepOneLine(event: KeyboardEvent): void {
  if (event.key === 'Enter') event.preventDefault();
}

/** The large input of a title, with the message of its check. */
export function ValidatedInput({
  validate = acceptAll,
  onValidStateChange,
  validationMessageClassName,
  isConfroom,
  before = isConfroom && <Icon24Door width={20} height={20} />,
  className,
  onChange,
  ...input
}: ValidatedInputProps) {
  // The caller's props are spread after the defaults and win over them, autoFocus for one. An
  // onKeyDown passed in would replace keepOneLine. The onChange stands after the spread, so the
  // joining of lines cannot be overridden.
  return (
    <div className={classNames(styles.field, className)}>
      {before && <div className={styles.before}>{before}</div>}
      <div className={styles.input}>
        <SymbolCounter
          value={input.value}
          isEditable={input.isEditable}
          validate={validate}
          onValidStateChange={onValidStateChange}
          validationMessageClassName={validationMessageClassName}
        >
          <MultilineInput
            type="large"
            isScrollable
            blurOnEnter
            autoFocus
            spellCheck={false}
            enterKeyHint="done"
            aria-label={formatMessage(messages.title)}
            onKeyDown={keepOneLine}
            {...input}
            onChange={(text) => onChange?.(joinLines(text))}
          />
        </SymbolCounter>
      </div>
    </div>
  );
}
