import { isAndroid } from '@/config';
import { CHECK_LIST_NOTE_ID, NOTES_URL } from '@/config/constants';
import { openLink, openWindow } from '@/ui/links';

const CAMPAIGN = '?utm_source=calendar-new-web&utm_medium=holiday_checklist&utm_campaign=calendar_checklist';

/** Opens the shared note with what to pack; the Android app shows it in its own notes. */
export function openShareChecklist(platformName?: string): void {
  const link = `${NOTES_URL}/share/${CHECK_LIST_NOTE_ID}${CAMPAIGN}`;
  if (isAndroid(platformName)) openWindow(`portal://Notes/open_notes_in_new_window?url=${link}`);
  else openLink(link);
}
