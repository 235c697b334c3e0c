import { CalendarType, DescType } from '@/config';
import { FORMATTED_EVENT_DESCRIPTION_ENABLED } from '@/config/constants';
import { hasMarkup } from './has-markup';
import { htmlToText } from './html-to-text';
import { textToHtml } from './text-to-html';

interface DescribedEvent {
  description: string;
  descType?: DescType | null;
  calendar: { type: CalendarType };
}

/** HTML for the rich editor, plain text for the plain field. */
export function toFormDescription(
  { description, descType, calendar }: DescribedEvent,
  isRich = FORMATTED_EVENT_DESCRIPTION_ENABLED,
): string {
  if (isRich && calendar.type !== CalendarType.HOLIDAYS) {
    return descType === DescType.TEXT ? textToHtml(description) : description;
  }
  // The type is asked for only with the rich editor. Plain text read as HTML would lose what stands in angle brackets.
  const isHtml = descType ? descType === DescType.HTML : hasMarkup(description);
  // A text field would write the line ends of other systems anew, and the text would pass for a changed one.
  return isHtml ? htmlToText(description) : description.replace(/\r\n?/g, '\n');
}
