import { useMemo, useRef, useState } from 'react';
import { useLatestCallback } from '@/foundation/state/react';
import { useDebouncedCallback } from '@/ui/screen';
import type { Contact } from './contact';
import { getContactSource } from './contact-sources';

export interface ContactsSearch {
  /** An empty text asks for the usual contacts. */
  search: (text: string) => void;
  state: {
    contacts: readonly Contact[];
    loading: boolean;
    /** There are none because nobody could be asked for any. */
    hasFailed: boolean;
  };
}

type Kind = 'list' | 'search';

const NOTHING_YET: ContactsSearch['state'] = { contacts: [], loading: false, hasFailed: false };

/** A live list of suggestions. A request that fails leaves it empty. */
export function useContactsSearch(userEmail: string): ContactsSearch {
  const [kind, setKind] = useState<Kind>('list');
  const [states, setStates] = useState({ list: NOTHING_YET, search: NOTHING_YET });
  const lastRequest = useRef({ list: 0, search: 0 });

  const ask = useLatestCallback(async (asked: Kind, text: string) => {
    const request = ++lastRequest.current[asked];
    const update = (change: Partial<ContactsSearch['state']>) =>
      setStates((all) => ({ ...all, [asked]: { ...all[asked], ...change } }));

    update({ loading: true });
    const found = await getContactSource()
      .fetch({ email: userEmail, text })
      .then(
        (contacts) => ({ ...(contacts && { contacts }), hasFailed: false }),
        () => ({ contacts: [], hasFailed: true }),
      );
    if (request === lastRequest.current[asked]) update({ loading: false, ...found });
  });

  const askAfterPause = useDebouncedCallback(
    (text: string) => void ask('search', text),
    getContactSource().typingPauseMs,
  );

  const search = useLatestCallback((text: string) => {
    setKind(text ? 'search' : 'list');
    if (text) return askAfterPause(text);
    askAfterPause.cancel();
    void ask('list', '');
  });

  const state = states[kind];
  return useMemo(() => ({ search, state }), [search, state]);
}
