import { FORMATTED_EVENT_DESCRIPTION_ENABLED } from '@/config/constants';
import { hasMarkup } from './has-markup';
import { textToHtml } from './text-to-html';

/** Of a new event: links bring plain text, and a copy what the form of its original held. */
export function toNewDescription(description = ''): string {
  const isText = FORMATTED_EVENT_DESCRIPTION_ENABLED && !hasMarkup(description);
  return isText ? textToHtml(description) : description;
}
