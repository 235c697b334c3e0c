/*
 * Pairs a visually hidden radio input with a visible icon, so that the browser supplies the
 * grouping by name and the arrow keys. Class and style go to the outer element, the other
 * attributes to the input.
 */
import type { InputHTMLAttributes, Ref } from 'react';
import { AdaptiveSizeIcon } from '../adaptivity/adaptive-size-icon';
import { doNothing } from '../element/do-nothing';
import { Icon20CheckCircleOn, Icon24CheckCircleOn } from '../icons/icons.generated';
import { VisuallyHidden } from '../typography/visually-hidden';

export interface ActionSheetItemRadioProps extends InputHTMLAttributes<HTMLInputElement> {
  getRootRef?: Ref<HTMLDivElement>;
  getRef?: Ref<HTMLInputElement>;
}

/**
 * The default icon also appears when a parent passes undefined as the child, but not for null.
 */
export function ActionSheetItemRadio({
  children = <AdaptiveSizeIcon IconCompact={Icon20CheckCircleOn} IconRegular={Icon24CheckCircleOn} />,
  getRootRef,
  getRef,
  className,
  style,
  onChange = doNothing,
  ...rest
}: ActionSheetItemRadioProps) {
  return (
    <div ref={getRootRef} className={className} style={style}>
      <VisuallyHidden
        {...rest}
        onChange={onChange}
        Component="input"
        type="radio"
        getRootRef={getRef}
        className="kestoActionSheetItemRadio__input"
      />
      {children}
    </div>
  );
}
