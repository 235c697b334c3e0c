import type { ReactNode } from 'react';
import {
  type CounterProps,
  FormField,
  type MultilineInputProps,
  MultilineInputWithCounter,
} from '@/components/controls';
import { DESCRIPTION_INPUT_TEST_ID } from '@/config';

interface IconInputProps extends MultilineInputProps, CounterProps {
  icon: ReactNode;
  handleInputClick?: () => void;
}

/** The row of a description: an icon and a growing input with a counter. */
export function IconInput({ icon, handleInputClick, ...input }: IconInputProps) {
  return (
    <FormField icon={icon}>
      <MultilineInputWithCounter {...input} id={DESCRIPTION_INPUT_TEST_ID} onClick={handleInputClick} />
    </FormField>
  );
}
