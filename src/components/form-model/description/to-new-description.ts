import { FORMATTED_EVENT_DESCRIPTION_ENABLED } from '@/config/constants';
import { escapeHtml } from './escape-html';
import { hasMarkup } from './has-markup';

/** Of a new event: links bring plain text, and a copy what the form of its original held. */
export function toNewDescription(description = ''): string {
  if (!FORMATTED_EVENT_DESCRIPTION_ENABLED || hasMarkup(description)) return description;
  return escapeHtml(description).replace(/\r?\n/g, '<br/>');
}
