/*
 * Gives the kit's button a test id that follows its state: 'save' becomes save-button, or
 * save-disable-button when disabled.
 */
import { Button, type ButtonProps } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';

export interface AppButtonProps extends ButtonProps {
  testId?: string;
}

export function AppButton({ testId, ...rest }: AppButtonProps) {
  const fullTestId = [testId, rest.disabled && 'disable', 'button'].filter(Boolean).join('-');
  return <Button {...rest} {...getTestIdProps(fullTestId)} />;
}
