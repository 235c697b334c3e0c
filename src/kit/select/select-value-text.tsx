/*
 * Turns a select type into the weight of its text and the mode of its field.
 */
import { Text, type TypographyProps } from '../typography/typography';

export type SelectType = 'default' | 'plain' | 'accent';

export interface SelectValueTextProps extends TypographyProps {
  selectType: SelectType;
}

export function SelectValueText({ selectType, ...rest }: SelectValueTextProps) {
  // Set after the spread, so a weight among the props is overridden.
  return <Text {...rest} weight={selectType === 'accent' ? '2' : '3'} />;
}

export const getFieldMode = (selectType: SelectType) => (selectType === 'default' ? 'default' : 'plain');
