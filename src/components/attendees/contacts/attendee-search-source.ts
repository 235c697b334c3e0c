import type { Contact } from './contact';
import { type ContactQuery, getContactSource } from './contact-sources';

/** Those on their way, by what they ask for: an equal search shares the answer. */
const searches = new Map<string, Promise<Contact[]>>();

export const attendeeSearchSource = {
  search({ email, text }: ContactQuery): Promise<Contact[]> {
    const key = JSON.stringify([email, text]);
    const running = searches.get(key);
    if (running) return running;

    const search = getContactSource()
      .fetch({ email, text })
      .then((contacts) => contacts ?? [])
      .finally(() => searches.delete(key));
    searches.set(key, search);
    return search;
  },
};
