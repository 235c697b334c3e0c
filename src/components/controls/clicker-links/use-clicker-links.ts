import { useApolloClient } from '@apollo/client/react';
import { useEffect, useMemo, useRef, useState } from 'react';
import { useMemoArg } from '@/foundation/state/react';
import { registerClickerDevtools } from './fetch-wrapped-links';
import { findLinks } from './find-links';
import { keepLinksWrapped } from './keep-links-wrapped';
import type { WrappedLink } from './wrapped-links-cache';

export interface LinkEntry {
  /** As it was found in the text, with a scheme. */
  original: string;
  /** The address to open. */
  clickerLink: string;
  expires: number | 'never';
}

/** Where the links of a text lead: foreign ones through our link service, and so only once they are wrapped. */
export function useClickerLinks(text: string): LinkEntry[] {
  const client = useApolloClient();
  const found = useMemo(() => findLinks(text), [text]);
  // Typing between the links asks nothing.
  const trusted = useMemoArg(found.trusted);
  const links = useMemoArg(found.untrusted);
  const [verified, setVerified] = useState<readonly WrappedLink[]>([]);
  const isTimeTraveller = useRef(false);

  useEffect(registerClickerDevtools, []);
  useEffect(
    () =>
      links.length > 0
        ? keepLinksWrapped({ client, links, isTimeTraveller, onWrapped: setVerified })
        : undefined,
    [client, links],
  );

  return useMemo(
    () => [
      ...verified.filter(({ original }) => links.includes(original)),
      ...trusted.map((link): LinkEntry => ({ original: link, clickerLink: link, expires: 'never' })),
    ],
    [verified, links, trusted],
  );
}
