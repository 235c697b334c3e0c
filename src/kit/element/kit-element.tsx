import type { AllHTMLAttributes, ElementType, Ref } from 'react';
import { classNames } from './class-names';
import '../tokens/base.css';
import '../tokens/light.css';
import '../tokens/dark.css';
import '../tokens/motion.css';

/** The attributes of any element, as a control may be any; `size` and the like mean something else here. */
type ElementProps = Omit<AllHTMLAttributes<HTMLElement>, 'as' | 'content' | 'coords' | 'size' | 'wrap'>;

export interface KitElementProps extends ElementProps {
  Component?: ElementType;
  /** The control's own classes; the caller's `className` is added after them. */
  baseClassName?: string;
  getRootRef?: Ref<HTMLElement>;
}

export function KitElement({
  Component = 'div',
  baseClassName,
  className,
  getRootRef,
  ...rest
}: KitElementProps) {
  return (
    <Component {...rest} className={classNames(baseClassName, className) || undefined} ref={getRootRef} />
  );
}
