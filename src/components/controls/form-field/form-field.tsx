import type { HTMLAttributes, ReactNode } from 'react';
import { classNames, Skeleton } from '@/kit';
import styles from './form-field.module.css';

export interface FormFieldProps extends HTMLAttributes<HTMLDivElement> {
  /** Null leaves the icon column out; without an icon it stays empty, so that the texts line up. */
  icon?: ReactNode;
  classNameContainer?: string;
  classNameContent?: string;
  classNameIcon?: string;
  hasLargerIconIndent?: boolean;
  isLoading?: boolean;
}

/** A value that is only read. Its first line stands beside the row's icon. */
export function FormFieldText({ children }: { children: ReactNode }) {
  return <div className={styles.text}>{children}</div>;
}

/** A row of a form: an icon in one column, the content in another. */
export function FormField({
  icon,
  className,
  classNameContainer,
  classNameContent,
  classNameIcon,
  hasLargerIconIndent,
  isLoading,
  children,
  ...rest
}: FormFieldProps) {
  return (
    <div
      aria-busy={isLoading || undefined}
      {...rest}
      className={classNames(styles.row, classNameContainer, className)}
    >
      {icon !== null && (
        <div className={classNames(styles.icon, hasLargerIconIndent && styles.largerIndent, classNameIcon)}>
          {icon}
        </div>
      )}
      <div className={classNames(styles.content, classNameContent)}>
        {isLoading ? <Skeleton width="60%" height={20} /> : children}
      </div>
    </div>
  );
}
