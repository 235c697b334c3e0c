/*
 * Draws a checkbox or radio as a label around a visually hidden native input, a drawn mark and
 * optional text. Both exported controls fix the type and add a class, then leave the rest to one
 * shared component. That one splits the properties: class, style and press effects go to the
 * label, others such as `checked` or `name` to the input.
 */
import type { InputHTMLAttributes, Ref } from 'react';
import { classNames } from '../element/class-names';
import { doNothing } from '../element/do-nothing';
import { isRenderable } from '../element/is-renderable';
import { Icon16Done } from '../icons/icons.generated';
import { Tappable } from '../tappable/tappable';
import { Text } from '../typography/typography';
import { VisuallyHidden } from '../typography/visually-hidden';
import './choice.css';

export interface ChoiceProps extends InputHTMLAttributes<HTMLInputElement> {
  hasHover?: boolean;
  hasActive?: boolean;
  /**
   * This yields the input, `getRootRef` the label around it.
   */
  getRef?: Ref<HTMLInputElement>;
  getRootRef?: Ref<HTMLElement>;
}

/** A real input with its mark and its words in one label. */
function Choice({
  type,
  hasHover,
  hasActive,
  getRef,
  getRootRef,
  className,
  style,
  disabled,
  onChange = doNothing,
  children,
  ...rest
}: ChoiceProps & { type: 'checkbox' | 'radio' }) {
  // `disabled` goes to label and input alike. `onChange` has a default because React warns about
  // `checked` without a handler.
  return (
    <Tappable
      Component="label"
      getRootRef={getRootRef}
      style={style}
      disabled={disabled}
      hasHover={hasHover}
      hasActive={hasActive}
      className={classNames('kestoChoice', disabled && 'kestoChoice--disabled', className)}
    >
      <VisuallyHidden
        {...rest}
        Component="input"
        type={type}
        disabled={disabled}
        onChange={onChange}
        getRootRef={getRef}
        className="kestoChoice__input"
      />
      <span aria-hidden="true" className={`kestoChoice__mark kestoChoice__mark--${type}`}>
        {type === 'checkbox' && <Icon16Done />}
      </span>
      {isRenderable(children) && <Text className="kestoChoice__text">{children}</Text>}
    </Tappable>
  );
}

export function Checkbox({ className, ...rest }: ChoiceProps) {
  // The type stands after the spread, so one passed by the caller cannot replace it.
  return <Choice {...rest} type="checkbox" className={classNames('kestoCheckbox', className)} />;
}

export function Radio({ className, ...rest }: ChoiceProps) {
  return <Choice {...rest} type="radio" className={classNames('kestoRadio', className)} />;
}
