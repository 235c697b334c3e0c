import type { AgendaRow } from '@/client/agenda-rows';
import { getEventTitle } from '@/client/text';
import { formatMessage } from '@/foundation/messages';
import { messages } from '../messages';

export function getRowTitle({ title, titlePrefix }: AgendaRow): string {
  return titlePrefix ? `${titlePrefix} «${getEventTitle(title)}»` : getEventTitle(title);
}

/** "в звонке, Переговорная" or "в Переговорная" */
export function getPlaceText({ call, location }: AgendaRow): string {
  if (call) return [formatMessage(messages.inCall), location].filter(Boolean).join(', ');
  return location ? formatMessage(messages.inLocation, { location }) : '';
}
