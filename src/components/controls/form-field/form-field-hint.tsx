/*
 * Draws the side texts of a form field: a plain hint, or an error with a warning icon. The error
 * is built on the hint: it keeps the class names of its box and icon and passes the rest on, so
 * `id` and `testId` land on the text, not on the box.
 */
import type { ReactNode } from 'react';
import { classNames } from '@/kit';
import { Icon24Warning } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './form-field.module.css';

interface FormFieldHintProps {
  id?: string;
  children?: ReactNode;
  testId?: string;
  className?: string;
}

export function FormFieldHint({ id, children, testId, className }: FormFieldHintProps) {
  return (
    <div id={id} className={classNames(styles.hint, className)} {...getTestIdProps(testId)}>
      {children}
    </div>
  );
}

interface FormFieldErrorProps extends FormFieldHintProps {
  containerClassName?: string;
  iconClassName?: string;
}

/** Stands in a row's content; its icon reaches out into the icon column. */
export function FormFieldError({
  containerClassName,
  iconClassName,
  className,
  ...hint
}: FormFieldErrorProps) {
  // `alert` has a screen reader speak the text once it appears, so draw this only while there is
  // an error.
  return (
    <div role="alert" className={classNames(styles.error, containerClassName)}>
      <Icon24Warning width={20} height={20} className={classNames(styles.errorIcon, iconClassName)} />
      <FormFieldHint {...hint} className={classNames(styles.errorText, className)} />
    </div>
  );
}
