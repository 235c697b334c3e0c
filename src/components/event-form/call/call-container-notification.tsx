/*
 * Renders a bubble with two fixed messages, a title and a text, and takes no props.
 */
import { formatMessage } from '@/foundation/messages';
import { Bubble } from '../layout/bubble';
import { messages } from './messages';

export function CallContainerNotification() {
  return <Bubble title={formatMessage(messages.shutdownTitle)} text={formatMessage(messages.shutdownText)} />;
}
