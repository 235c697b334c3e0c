import { formatMessage } from '@/foundation/messages';
import { Button } from '@/kit';
import { Icon24Camera } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';

export function CallButton({ onClick }: { onClick?: () => void }) {
  return (
    <Button
      size="l"
      mode="secondary"
      appearance="neutral"
      stretched
      before={<Icon24Camera />}
      onClick={onClick}
      {...getTestIdProps('agenda-go-to-call-button')}
    >
      {formatMessage(messages.joinCall)}
    </Button>
  );
}
