/*
 * Derives a person's mail link and avatar address from the email, encoded in the latter because it
 * ends a URL.
 */
import { defaultHosts } from '@/config/default-addresses';

interface AttendeeLinks {
  mailToLink: string;
  avatar: string;
}

export function toAttendeeLinks(email: string): AttendeeLinks {
  return {
    mailToLink: `mailto:${email}`,
    avatar: `${defaultHosts['avatar-url']}${encodeURIComponent(email)}`,
  };
}
