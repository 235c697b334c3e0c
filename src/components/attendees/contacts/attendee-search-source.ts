import { createModelSource } from '@/foundation/state';
import { Contact } from './contact';
import { type ContactQuery, getContactSource } from './contact-sources';

export const attendeeSearchSource = /* @__PURE__ */ createModelSource(Contact, () => ({
  search: (query: ContactQuery) => ({
    type: 'list' as const,
    fetch: async () => (await getContactSource().fetch(query)) ?? [],
  }),
}));
