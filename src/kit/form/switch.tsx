/*
 * Draws a switch as a label round a visually hidden checkbox, with plain spans for what the eye
 * sees. The native checkbox does the toggling and answers the keyboard, and a tap on the label
 * reaches it. When the caller passes checked, that value rules; otherwise the checkbox keeps its
 * own, and ownChecked mirrors it for aria-checked.
 */
import { type CSSProperties, type InputHTMLAttributes, type MouseEvent, type Ref, useState } from 'react';
import { useSizeClass } from '../adaptivity/use-size-class';
import { classNames } from '../element/class-names';
import { doNothing } from '../element/do-nothing';
import { KitElement } from '../element/kit-element';
import { useKitPlatform } from '../platform/kit-config';
import { callAll } from '../tappable/event-handlers';
import { focusVisibleClasses, useKeyboardFocusState } from '../tappable/keyboard-focus';
import { VisuallyHidden } from '../typography/visually-hidden';
import './switch.css';

export interface SwitchProps extends InputHTMLAttributes<HTMLInputElement> {
  /**
   * Gets the checkbox, whereas getRootRef gets the label.
   */
  getRef?: Ref<HTMLInputElement>;
  getRootRef?: Ref<HTMLElement>;
  style?: CSSProperties;
}

export function Switch({
  checked,
  defaultChecked = false,
  disabled = false,
  readOnly = false,
  onChange = doNothing,
  onClick,
  onFocus,
  onBlur,
  getRef,
  getRootRef,
  className,
  style,
  ...rest
}: SwitchProps) {
  const isIos = useKitPlatform() === 'ios';
  // Fed by the checkbox's focus and blur but shown on the label, since a ring round the hidden
  // input could not be seen.
  const focus = useKeyboardFocusState();
  // Reads defaultChecked at the first render only, just as the uncontrolled checkbox does, so the
  // two start out equal.
  const [ownChecked, setOwnChecked] = useState(defaultChecked);
  // An explicit false is controlled, too.
  const isControlled = checked !== undefined;

  return (
    <KitElement
      Component="label"
      // One that only shows a value leaves taps to the row it stands in.
      inert={readOnly}
      getRootRef={getRootRef}
      style={style}
      className={className}
      baseClassName={classNames(
        'kestoSwitch',
        useSizeClass('kestoSwitch'),
        isIos ? 'kestoSwitch--ios' : 'kestoSwitch--default',
        disabled && 'kestoSwitch--disabled',
        readOnly && 'kestoSwitch--readOnly',
        focusVisibleClasses(focus.focusVisible, 'outside'),
      )}
    >
      <VisuallyHidden
        tabIndex={readOnly ? -1 : undefined}
        {...rest}
        Component="input"
        type="checkbox"
        role="switch"
        className="kestoSwitch__inputNative"
        getRootRef={getRef}
        disabled={disabled}
        readOnly={readOnly}
        {...(isControlled ? { checked } : { defaultChecked })}
        aria-checked={isControlled ? checked : ownChecked}
        onChange={onChange}
        onClick={callAll((event: MouseEvent<HTMLInputElement>) => {
          // The browser flips a checkbox before it sends the click, so this already reads the new
          // value: a click on one that is off stores true. The space key arrives here as a click
          // as well.
          if (!isControlled) setOwnChecked(event.currentTarget.checked);
        }, onClick)}
        onFocus={callAll(focus.onFocus, onFocus)}
        onBlur={callAll(focus.onBlur, onBlur)}
      />
      <span aria-hidden="true" className="kestoSwitch__inputFake">
        <span className="kestoSwitch__track" />
        <span
          aria-hidden="true"
          className={classNames(
            'kestoSwitch__handle',
            !isIos && !disabled && 'kestoSwitch__handle--withRipple',
          )}
        />
      </span>
    </KitElement>
  );
}
