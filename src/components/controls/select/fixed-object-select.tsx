/*
 * Lets callers give and receive whole objects where FixedSelect works with plain values.
 * getOptionValue supplies the value on the way in, and a change finds the object again by that
 * value on the way out.
 */
import type { ChangeEvent, ReactNode } from 'react';
import type { SelectValue } from '@/kit';
import { FixedSelect, type FixedSelectProps } from './fixed-select';

export interface FixedObjectSelectProps<Option>
  extends Omit<FixedSelectProps, 'options' | 'value' | 'defaultValue' | 'onChange'> {
  options: readonly Option[];
  value?: Option | null;
  onChange?: (option: Option) => void;
  /**
   * Has to give each option a different text, as the first match wins: 1 and '1' would both lead
   * to the earlier option.
   */
  getOptionValue: (option: Option) => SelectValue;
}

/** A select whose options and choice are the caller's own objects. */
export function FixedObjectSelect<Option extends { label?: ReactNode }>({
  options,
  value,
  onChange,
  getOptionValue,
  ...rest
}: FixedObjectSelectProps<Option>) {
  const handleChange = ({ target }: ChangeEvent<HTMLSelectElement>) => {
    // A select reports numbers as text, too.
    const chosen = options.find((option) => String(getOptionValue(option)) === target.value);
    if (chosen) onChange?.(chosen);
  };

  return (
    <FixedSelect
      {...rest}
      options={options.map((option) => ({ ...option, value: getOptionValue(option) }))}
      value={value ? getOptionValue(value) : undefined}
      onChange={handleChange}
    />
  );
}
