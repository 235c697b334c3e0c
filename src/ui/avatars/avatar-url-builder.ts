import { AVATAR_URL } from '@/config/constants';

export const avatarUrlBuilder = {
  getUrl(email: string, size = 40): string {
    // The at sign is harmless in a query, and others look for the plain address in it.
    const address = encodeURIComponent(email).replace(/%40/g, '@');
    return `${AVATAR_URL}${address}&width=${size}px&height=${size}px`;
  },
};
