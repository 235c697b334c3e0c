/*
 * Draws the wide button for joining a call. It knows neither the link nor the event: both are
 * already bound into the `onClick` it is given.
 */
import { formatMessage } from '@/foundation/messages';
import { Icon24Camera } from '@/kit/icons';
import { SecondaryButton } from '@/ui/elements';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';

export function CallButton({ onClick }: { onClick?: () => void }) {
  return (
    <SecondaryButton
      stretched
      before={<Icon24Camera />}
      onClick={onClick}
      {...getTestIdProps('agenda-go-to-call-button')}
    >
      {formatMessage(messages.joinCall)}
    </SecondaryButton>
  );
}
