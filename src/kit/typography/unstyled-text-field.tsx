/*
 * Gives a text field or another element the kit's text style.
 */
import type { ElementType } from 'react';
import { classNames } from '../element/class-names';
import { Text, type TypographyProps } from './typography';
import './unstyled-text-field.css';

export interface UnstyledTextFieldProps extends Omit<TypographyProps, 'Component' | 'normalize'> {
  as: ElementType;
  noPadding?: boolean;
}

export function UnstyledTextField({ as, noPadding = false, ...rest }: UnstyledTextFieldProps) {
  const own = classNames('kestoUnstyledTextField', noPadding && 'kestoUnstyledTextField--noPadding');
  // Set after the spread, so that `false` reaches Text, whose default would otherwise take the
  // margins away.
  return <Text {...rest} Component={as} normalize={false} baseClassName={own} />;
}
