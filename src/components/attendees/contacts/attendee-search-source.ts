import type { Contact } from './contact';
import type { ContactQuery } from './contact-sources';

/** Those on their way, by what they ask for: an equal search shares the answer. */
const searches = new Map<string, Promise<Contact[]>>();

export const attendeeSearchSource = {
  search({ email, text }: ContactQuery): Promise<Contact[]> {
    const key = JSON.stringify([email, text]);
    const running = searches.get(key);
    if (running) return running;

    // The form shows before anybody is looked for.
    const search = import('./contact-sources')
      .then(({ getContactSource }) => getContactSource().fetch({ email, text }))
      .then((contacts) => contacts ?? [])
      .finally(() => searches.delete(key));
    searches.set(key, search);
    return search;
  },
};
