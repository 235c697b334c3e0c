/*
 * Makes the texts of a row from its data, with no state.
 */
import type { AgendaRow } from '@/client/agenda-rows';
import { AttendeeStatus } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { getEventTitle } from '@/ui/text';
import { messages } from '../messages';

/**
 * A prefix puts the title in quotes after it; without one the title stands bare.
 */
export function getRowTitle({ title, titlePrefix }: AgendaRow): string {
  return titlePrefix ? `${titlePrefix} «${getEventTitle(title)}»` : getEventTitle(title);
}

/** "в звонке, Переговорная" or "в Переговорная" */
export function getPlaceText({ call, location }: AgendaRow): string {
  // A missing location is filtered out, so no comma is left hanging.
  if (call) return [formatMessage(messages.inCall), location].filter(Boolean).join(', ');
  return location ? formatMessage(messages.inLocation, { location }) : '';
}

/** For those who cannot see it in the look of a row. */
export function getAnswerText({ eventStatus }: AgendaRow): string | undefined {
  // Other statuses give undefined, and the row then has no description.
  if (eventStatus === AttendeeStatus.DECLINED) return formatMessage(messages.declined);
  return eventStatus === AttendeeStatus.TENTATIVE ? formatMessage(messages.tentative) : undefined;
}
