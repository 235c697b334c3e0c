/*
 * Keeps suggestions for a text field current. An empty text is asked for at once, any other after
 * the source's typing pause. Answers are stored apart for the plain list and for searches, and
 * what is returned is narrowed to those who fit the present text. A newly known email repeats the
 * last request, and a failure is handed to `useAskAgain` along with the function that asks.
 */
import { useEffect, useMemo, useRef, useState } from 'react';
import { useLatestCallback } from '@/foundation/state/react';
import { useDebouncedCallback } from '@/ui/screen';
import { useAskAgain } from '../loading/use-ask-again';
import type { Contact } from './contact';
import { getContactSource } from './contact-sources';
import { keepFitting } from './keep-fitting';

interface Contacts {
  contacts: readonly Contact[];
  loading: boolean;
  /** There are none because nobody could be asked for any. */
  hasFailed: boolean;
}

export interface ContactsSearch {
  /** An empty text asks for the usual contacts. */
  search: (text: string) => void;
  state: Contacts;
}

const getKind = (text = '') => (text ? 'search' : 'list');

interface Answer extends Contacts {
  /** What it was asked for. */
  answeredText: string;
}

const NOTHING_YET: Answer = { contacts: [], answeredText: '', loading: false, hasFailed: false };

/** A live list of suggestions. A request that fails leaves it empty, and is made again. */
export function useContactsSearch(userEmail: string): ContactsSearch {
  // Undefined means that nobody has searched yet; the effect below then asks for nothing.
  const [text, setText] = useState<string>();
  const [states, setStates] = useState({ list: NOTHING_YET, search: NOTHING_YET });
  // The number of the latest request of each kind. If "о" is request 1 and "ол" is 2, a late
  // answer to 1 no longer matches and is ignored.
  const lastRequest = useRef({ list: 0, search: 0 });

  const ask = useLatestCallback(async (wanted: string) => {
    const asked = getKind(wanted);
    const request = ++lastRequest.current[asked];
    // Merges into the newest state, so a list and a search under way together do not overwrite
    // each other.
    const update = (change: Partial<Answer>) =>
      setStates((all) => ({ ...all, [asked]: { ...all[asked], ...change } }));

    update({ loading: true });
    // The phone may learn late whose address book to ask.
    if (!userEmail) return;
    // A null answer changes only `hasFailed`, so earlier contacts stay with the text they
    // answered. A rejection empties the contacts.
    const found = await getContactSource()
      .fetch({ email: userEmail, text: wanted })
      .then(
        (contacts) => ({ ...(contacts && { contacts, answeredText: wanted }), hasFailed: false }),
        () => ({ contacts: [], hasFailed: true }),
      );
    if (request === lastRequest.current[asked]) update({ loading: false, ...found });
  });

  const askAfterPause = useDebouncedCallback(
    (wanted: string) => void ask(wanted),
    getContactSource().typingPauseMs,
  );

  const search = useLatestCallback((wanted: string) => {
    setText(wanted);
    if (wanted) return askAfterPause(wanted);
    // Otherwise a search still waiting for its pause would go out after the field was cleared.
    askAfterPause.cancel();
    void ask('');
  });

  const askForText = useLatestCallback(() => {
    if (text !== undefined) void ask(text);
  });
  useEffect(() => {
    if (userEmail) askForText();
  }, [userEmail, askForText]);

  const state = states[getKind(text)];
  useAskAgain(state.hasFailed, askForText);
  return useMemo(() => {
    const contacts = keepFitting(state.contacts, state.answeredText, text ?? '');
    return { search, state: { ...state, contacts } };
  }, [search, state, text]);
}
