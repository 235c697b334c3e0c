import { AppButton, type AppButtonProps } from '@/components/controls';
import { formatMessage } from '@/foundation/messages';
import { messages } from '../messages';

export function SaveButton({ children, ...rest }: AppButtonProps) {
  return (
    <AppButton type="button" mode="primary" appearance="accent-invariable" size="l" {...rest}>
      {children ?? formatMessage(messages.save)}
    </AppButton>
  );
}
