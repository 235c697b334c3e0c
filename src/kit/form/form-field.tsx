/*
 * Frames a form field and turns its state into classes. Hover is kept as state here, while focus
 * is read from whether the root contains the focused element, so the field inside has to report
 * neither. A field built on the frame calls useFieldClasses as well, which repeats the facts about
 * its alignment and side content under the field's own block name.
 */
import { type ReactNode, type Ref, useRef, useState } from 'react';
import { useSizeClass } from '../adaptivity/use-size-class';
import { classNames } from '../element/class-names';
import { isRenderable } from '../element/is-renderable';
import { KitElement, type KitElementProps } from '../element/kit-element';
import { useCombinedRef } from '../element/use-combined-ref';
import { focusVisibleClasses, useIsFocusShown } from '../tappable/keyboard-focus';
import { useContainsFocus } from '../tappable/use-contains-focus';
import './form-field.css';

type FieldStatus = 'default' | 'error' | 'valid';

export interface FormFieldProps extends KitElementProps {
  status?: FieldStatus;
  /** Any mode but "default" drops the frame. */
  mode?: string;
  before?: ReactNode;
  after?: ReactNode;
}

/** What the fields in the frame have in common. */
export interface FieldProps {
  align?: 'left' | 'center' | 'right';
  before?: ReactNode;
  after?: ReactNode;
  status?: FieldStatus;
  /**
   * Gets the frame's element, not the native control inside it.
   */
  getRootRef?: Ref<HTMLElement>;
}

/** By these a field's own style sheet knows how it is filled. */
export function useFieldClasses(block: string, { align = 'left', before, after }: FieldProps): string {
  // Left is the default and adds no class. For "kestoInput" aligned right with something before
  // it, this gives "kestoInput kestoInput--align-right kestoInput--hasBefore" and the size class.
  // That last part comes from a hook, so callers must call this on every render, too.
  return classNames(
    block,
    align !== 'left' && `${block}--align-${align}`,
    isRenderable(before) && `${block}--hasBefore`,
    isRenderable(after) && `${block}--hasAfter`,
    useSizeClass(block),
  );
}

/** The frame that every field stands in. */
export function FormField({
  Component = 'span',
  status = 'default',
  mode = 'default',
  before,
  after,
  disabled = false,
  getRootRef,
  children,
  ...rest
}: FormFieldProps) {
  const [isHovered, setIsHovered] = useState(false);
  const root = useRef<HTMLElement>(null);
  // The frame needs the root for its own focus check and the caller may want it as well, so one
  // ref serves both.
  const rootRef = useCombinedRef(root, getRootRef);
  const hasFocus = useContainsFocus(root);
  const isFocusShown = useIsFocusShown(hasFocus);

  return (
    <KitElement
      {...rest}
      Component={Component}
      getRootRef={rootRef}
      onMouseEnter={(event) => {
        event.stopPropagation();
        // Noted even while the field is disabled, when the class is held back; a field that is
        // enabled under a resting pointer thus shows its hover at once.
        setIsHovered(true);
      }}
      onMouseLeave={(event) => {
        event.stopPropagation();
        setIsHovered(false);
      }}
      baseClassName={classNames(
        'kestoFormField',
        mode === 'default' && 'kestoFormField--mode-default',
        status !== 'default' && `kestoFormField--status-${status}`,
        useSizeClass('kestoFormField'),
        disabled && 'kestoFormField--disabled',
        !disabled && isHovered && 'kestoFormField--hover',
        focusVisibleClasses(hasFocus, 'kestoFormField--focus-visible'),
        // Without a frame nothing else would tell the keyboard where it is.
        isFocusShown && 'kestoFormField--keyboard-focus',
      )}
    >
      {isRenderable(before) && <span className="kestoFormField__before">{before}</span>}
      {children}
      {isRenderable(after) && (
        <span className="kestoFormField__after kestoInternalFormField__after">{after}</span>
      )}
      <span aria-hidden="true" className="kestoFormField__border" />
    </KitElement>
  );
}
