import { getTestIdProps } from '@/client/test-attributes';
import { Button, type ButtonProps } from '@/kit';

export interface AppButtonProps extends ButtonProps {
  testId?: string;
}

export function AppButton({ testId, ...rest }: AppButtonProps) {
  const fullTestId = [testId, rest.disabled && 'disable', 'button'].filter(Boolean).join('-');
  return <Button {...rest} {...getTestIdProps(fullTestId)} />;
}
