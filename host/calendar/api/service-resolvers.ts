import { randomInt, randomUUID } from 'node:crypto';
import { MS_IN_DAY, MS_IN_SECOND } from '@/foundation/dates';
import type { ApiResolvers } from './api-call';
import { writeGreeting } from './write-greeting';

/** Stands in for services that the calendar asks through the same API: links, calls, greetings. */
export const serviceResolvers: ApiResolvers = {
  /** Links lead through the server for a day; a fault may let them expire earlier, or long ago. */
  clickerLinksMobile: ({ links }, { origin, takeFault }) => {
    const expired = takeFault('expired-links');
    const lifeMs = expired ? Number(expired.value ?? 0) * MS_IN_SECOND : MS_IN_DAY;
    const expires = Math.floor((Date.now() + lifeMs) / MS_IN_SECOND);
    return links.map((original) => ({
      original,
      clickerLink: `${origin}/host/clicker?e=${expires}&url=${encodeURIComponent(original)}`,
    }));
  },

  createCallLink: ({ input }) => {
    const id = randomUUID().slice(0, 8);
    return {
      link: `https://calls.korvalo.example/${input.type ?? 'call'}/${id}`,
      expiresOn: new Date(Date.now() + 30 * MS_IN_DAY).toISOString(),
      numericID: String(randomInt(100_000_000, 1_000_000_000)),
      pin: String(randomInt(1000, 10_000)),
    };
  },

  congratulation: (request) => writeGreeting(request),
};
