/*
 * Reduces a listed calendar to what an offer shows: its title, its rights and its owner's name and
 * avatar.
 */
import type { ListedCalendar } from '@/client/models';
import { toShownLine } from '@/foundation/text';
import { avatarUrlBuilder } from '@/ui/avatars';
import { getCalendarTitle } from '@/ui/text';

export interface OfferedCalendar extends Pick<ListedCalendar, 'uid' | 'access'> {
  title: string;
  owner: { name: string; avatar: string };
}

/**
 * An empty owner name gives way to the email, which also picks the avatar.
 */
export function toOfferedCalendar({ uid, title, access, owner }: ListedCalendar): OfferedCalendar {
  return {
    uid,
    access,
    title: getCalendarTitle(title),
    owner: { name: toShownLine(owner.name || owner.email), avatar: avatarUrlBuilder.getUrl(owner.email) },
  };
}
