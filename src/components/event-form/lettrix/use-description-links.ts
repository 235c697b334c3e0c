/*
 * Takes over clicks on links inside the description. The addresses are gathered from the document
 * and given to `useClickerLinks`, and a click is then matched against the links that hook returns.
 */
import type { Editor } from '@tiptap/core';
import type { Node } from '@tiptap/pm/model';
import { useEffect, useMemo } from 'react';
import { useClickerLinks } from '@/components/controls';
import { listen, tryOr } from '@/foundation/functions';
import { useLatestCallback } from '@/foundation/state/react';
import { openLink } from '@/ui/links';
import { opensApp } from './extensions/link';

const resolve = (address: string) => tryOr(() => new URL(address).href, address);

function listAddresses(doc: Node): string {
  const addresses = new Set<string>();
  doc.descendants(({ marks }) => {
    for (const { type, attrs } of marks) if (type.name === 'link') addresses.add(attrs.href);
  });
  // A joined string compares by value, so an edit that leaves the links alone yields an equal
  // argument for the hook.
  return Array.from(addresses, resolve)
    .filter((address) => !opensApp(address))
    .join(' ');
}

/** No link of the text is followed by itself: a tap opens a page through the link service, once that knows it. */
export function useDescriptionLinks(editor: Editor | null): void {
  const doc = editor?.state.doc;
  const links = useClickerLinks(useMemo(() => (doc ? listAddresses(doc) : ''), [doc]));

  const open = useLatestCallback((event: MouseEvent) => {
    event.preventDefault();
    const anchor = event.target instanceof Element ? event.target.closest('a') : null;
    // These addresses were left out of the list above, so they are followed directly.
    if (anchor && opensApp(anchor.href)) window.location.assign(anchor.href);
    const link = anchor && links.find(({ original }) => resolve(original) === anchor.href);
    if (link) openLink(link.clickerLink);
  });

  useEffect(() => {
    if (editor && !editor.isDestroyed) return listen(editor.view.dom, 'click', open);
  }, [editor, open]);
}
