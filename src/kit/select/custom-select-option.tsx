/*
 * Draws one row of a select's list: an element with the option role, with optional content on both
 * sides, a description and a tick when it is selected. It keeps no state, so the highlight and the
 * selection come from props and show up in attributes for screen readers and scripts as well as in
 * classes.
 */
import type { MouseEventHandler, ReactNode } from 'react';
import { useSizeClass } from '../adaptivity/use-size-class';
import { classNames } from '../element/class-names';
import { isRenderable } from '../element/is-renderable';
import type { KitElementProps } from '../element/kit-element';
import { Icon16Done } from '../icons/icons.generated';
import { Footnote, Paragraph } from '../typography/typography';
import { VisuallyHidden } from '../typography/visually-hidden';
import './custom-select-option.css';

export interface CustomSelectOptionProps extends KitElementProps {
  /** Nesting level. */
  hierarchy?: number;
  hovered?: boolean;
  selected?: boolean;
  before?: ReactNode;
  after?: ReactNode;
  /**
   * A hidden space is put before it, so that the label and the description do not run together
   * when read as one text.
   */
  description?: ReactNode;
  onClick?: MouseEventHandler<HTMLElement>;
}

export function CustomSelectOption({
  children,
  hierarchy = 0,
  hovered = false,
  selected = false,
  disabled = false,
  before,
  after,
  description,
  onClick,
  style,
  className,
  ...rest
}: CustomSelectOptionProps) {
  // A disabled row is not highlighted even if its owner asks for it. The class and data-hovered
  // both follow this value.
  const isHovered = hovered && !disabled;
  // Hands the depth to the stylesheet: a hierarchy of 2 sets the property to 2, while 0 sets
  // neither the property nor the class. The caller's style is spread later and may override it.
  const level = { '--kesto_internal--custom_select_option_hierarchy_level': hierarchy };
  // The role and the state attributes follow rest, so rest cannot replace them. A disabled row has
  // no click handler, and a click on it simply bubbles on.
  return (
    <Paragraph
      Component="div"
      {...rest}
      role="option"
      aria-selected={selected}
      aria-disabled={disabled}
      data-hovered={isHovered}
      onClick={disabled ? undefined : onClick}
      style={hierarchy > 0 ? { ...level, ...style } : style}
      className={classNames(
        'kestoCustomSelectOption',
        useSizeClass('kestoCustomSelectOption', 'compact'),
        isHovered && 'kestoCustomSelectOption--hover',
        disabled && 'kestoCustomSelectOption--disabled',
        hierarchy > 0 && 'kestoCustomSelectOption--hierarchy',
        className,
      )}
    >
      {isRenderable(before) && <div className="kestoCustomSelectOption__before">{before}</div>}
      <div className="kestoCustomSelectOption__main">
        <div className="kestoCustomSelectOption__children">{children}</div>
        {isRenderable(description) && (
          <>
            <VisuallyHidden>&nbsp;</VisuallyHidden>
            <Footnote className="kestoCustomSelectOption__description">{description}</Footnote>
          </>
        )}
      </div>
      {(isRenderable(after) || selected) && (
        <div className="kestoCustomSelectOption__after">
          {after}
          {selected && <Icon16Done className="kestoCustomSelectOption__selectedIcon" />}
        </div>
      )}
    </Paragraph>
  );
}
