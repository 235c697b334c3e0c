/*
 * Draws the field of a select: a text input in a FormField, with the chosen option's label in an
 * element of its own beside it. The input's value is the text being typed and not the choice, so
 * the label or the placeholder is drawn only while that value is empty. The label's id ties it to
 * the input as a description, and the focus inside the root helps to decide the cursor.
 */
import { type InputHTMLAttributes, type ReactNode, type Ref, useId, useRef } from 'react';
import { classNames } from '../element/class-names';
import { doNothing } from '../element/do-nothing';
import { isRenderable } from '../element/is-renderable';
import { useCombinedRef } from '../element/use-combined-ref';
import { type FieldProps, FormField, useFieldClasses } from '../form/form-field';
import { useKitPlatform } from '../platform/kit-config';
import { useContainsFocus } from '../tappable/use-contains-focus';
import { UnstyledTextField } from '../typography/unstyled-text-field';
import { VisuallyHidden } from '../typography/visually-hidden';
import { getFieldMode, type SelectType, SelectValueText } from './select-value-text';
import './custom-select-input.css';

export interface CustomSelectInputProps
  extends Omit<InputHTMLAttributes<HTMLElement>, 'children'>,
    FieldProps {
  /** The label of the chosen option. */
  children?: ReactNode;
  /**
   * Sets the mode of the frame as well as the look of the label.
   */
  selectType?: SelectType;
  multiline?: boolean;
  fetching?: boolean;
  labelTextTestId?: string;
  /**
   * Receives the input itself, while getRootRef receives the frame around it.
   */
  getRef?: Ref<HTMLInputElement>;
}

export function CustomSelectInput({
  align,
  before,
  after,
  status,
  children,
  placeholder,
  selectType = 'default',
  multiline = false,
  disabled = false,
  fetching = false,
  readOnly = false,
  labelTextTestId,
  getRef,
  getRootRef,
  className,
  style,
  value,
  onChange = doNothing,
  ...rest
}: CustomSelectInputProps) {
  const platform = useKitPlatform();
  const root = useRef<HTMLElement>(null);
  const rootRef = useCombinedRef(root, getRootRef);
  const hasFocus = useContainsFocus(root);
  // The label is hidden from screen readers as content, but a description may still point at a
  // hidden element, so it is read with the input and not a second time by itself.
  const textId = useId();

  // With a label the input loses its own placeholder, and the placeholder text is drawn only where
  // there is no label.
  const hasLabel = isRenderable(children);
  // An undefined value counts as empty too. One typed letter removes the label, and deleting it
  // brings the label back.
  const isEmptyInput = !value;
  // While fetching, a disabled field is only read-only: with both flags true the input gets
  // disabled=false and readOnly=true, so it can keep the focus. The frame is still told that it is
  // disabled.
  const isReadOnly = readOnly || (disabled && fetching);
  const input = (
    <UnstyledTextField
      as="input"
      type="text"
      // The choice is no text of the field, so a screen reader would call it empty.
      aria-describedby={hasLabel ? textId : undefined}
      {...rest}
      value={value}
      onChange={onChange}
      placeholder={hasLabel ? undefined : placeholder}
      disabled={disabled && !fetching}
      readOnly={isReadOnly}
      getRootRef={getRef}
      className={classNames(
        'kestoCustomSelectInput__el',
        (isReadOnly || (isEmptyInput && !hasFocus)) && 'kestoCustomSelectInput__el--cursor-pointer',
      )}
    />
  );

  return (
    <FormField
      Component="div"
      before={before}
      after={after}
      disabled={disabled}
      status={status}
      mode={getFieldMode(selectType)}
      style={style}
      getRootRef={rootRef}
      className={classNames(
        useFieldClasses('kestoCustomSelectInput', { align, before, after }),
        !hasLabel && 'kestoCustomSelectInput--empty',
        multiline && 'kestoCustomSelectInput--multiline',
        className,
      )}
    >
      <div className="kestoCustomSelectInput__input-group">
        <div
          id={textId}
          className="kestoCustomSelectInput__container"
          tabIndex={-1}
          aria-hidden="true"
          data-testid={labelTextTestId}
        >
          {isEmptyInput && (
            <SelectValueText selectType={selectType} className="kestoCustomSelectInput__title">
              {hasLabel ? children : placeholder}
            </SelectValueText>
          )}
        </div>
        {/* Phones of this platform mark a read-only field with a caret and a bar of their own. */}
        {platform === 'ios' && isReadOnly ? <VisuallyHidden>{input}</VisuallyHidden> : input}
      </div>
    </FormField>
  );
}
