import { avatarUrlBuilder } from '@/client/avatars';
import type { ListedCalendar } from '@/client/models';
import { getCalendarTitle } from '@/client/text';

export interface OfferedCalendar extends Pick<ListedCalendar, 'uid' | 'access'> {
  title: string;
  owner: { name: string; avatar: string };
}

export function toOfferedCalendar({ uid, title, access, owner }: ListedCalendar): OfferedCalendar {
  return {
    uid,
    access,
    title: getCalendarTitle(title),
    owner: { name: owner.name || owner.email, avatar: avatarUrlBuilder.getUrl(owner.email) },
  };
}
