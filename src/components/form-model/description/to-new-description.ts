import { hasMarkup, textToHtml } from '@/client/models';
import { FORMATTED_EVENT_DESCRIPTION_ENABLED } from '@/config/constants';

/** Of a new event: links bring plain text, and a copy what the form of its original held. */
export function toNewDescription(description = ''): string {
  const isText = FORMATTED_EVENT_DESCRIPTION_ENABLED && !hasMarkup(description);
  return isText ? textToHtml(description) : description;
}
